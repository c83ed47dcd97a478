using System.Threading.Tasks;
using TamberLib.Remote.Backend;
using TamberLib.State.SaveSystem;

namespace TamberLib.State.Commands;

// Saves and sends the commands once they have run.
public sealed partial class CommandProcessor
{
    /// <summary>After a failed write, the disk is not tried again every frame.</summary>
    const double SecondsBetweenAttempts = 2;

    RequestQueueItem? _SyncRequest;
    double _LastSyncTime, _NextAttemptTime;

    /// <summary>The latest save, until a step has checked its result, and how many commands of the buffer it contains.</summary>
    Task? _Save;
    int _CommandsInSave;

    /// <summary>The content of that save. Serializing the state takes longer than most commands, so the store's thread does it.</summary>
    Lazy<ProfileSave>? _StateToSave;

    bool _IsNextSaveAwaited, _AreEventsDelivered;

    /// <summary>The commands so far are on the disk, or on their way to the backend.</summary>
    public event Action? OnSyncFinished;

    /// <summary>
    /// A line for the remote log on each step of saving and sending the commands. There are too many for the game's own log.
    /// </summary>
    public event Action<string>? OnSyncReport;

    /// <summary>Setting it to true runs a step at once.</summary>
    public bool SyncAllowed
    {
        get;
        set
        {
            field = value;
            RunSyncStep();
        }
    } = true;

    public float TimeSinceLastSync => (float)(_Clock.RealTime - _LastSyncTime);

    /// <summary>The clock does not advance within a frame, so without a time-out a step may run at any time.</summary>
    public bool IsTimeToSync => _ConnectionSettings.CommandsSyncTimeout <= 0 || _ConnectionSettings.CommandsSyncTimeout < TimeSinceLastSync;

    public bool HaveDataInRAM => NewCommandCount >= _ConnectionSettings.CommandsBatchSize;

    public bool NoRequestInProgress => _SyncRequest is null or { Finished: true };

    /// <summary>Whether every command so far would survive a restart: saved on this device, or accepted by the backend.</summary>
    public bool IsEverythingKept => RAMBuffer.commandsList.Count == 0
        && (_ConnectionSettings.UseLocalState || (NoRequestInProgress && !HasLogToSend));

    int NewCommandCount => RAMBuffer.commandsList.Count - _CommandsInSave;

    bool KeepsLog => _ConnectionSettings is { UseLocalState: false, EnableOfflineSharedLogic: true };

    bool HasLogToSend => KeepsLog && _Storage.IsHaveAnyCommands;

    bool IsStateSound => !BlockedUntilGameRestart && !_CommandInProgress;

    /// <summary>
    /// Runs at the end of every frame: starts to save the new commands, or sends them, then delivers the events that they scheduled.
    /// </summary>
    /// <remarks> The disk has until the next command to finish, so that never more than one frame's commands can be lost. The step itself
    /// waits only after a failed save and for purchases with real money, since its events would otherwise show something that may be lost.
    /// </remarks>
    public void RunSyncStep()
    {
        if (_Save is { IsCompleted: true })
            EndSave();
        bool isDue = IsStateSound && SyncAllowed && IsTimeToSync && _Clock.RealTime >= _NextAttemptTime;
        if (isDue && Synchronise(HaveDataInRAM))
            DeliverEvents();
    }

    /// <summary>Returns when the save that the last step started is on the disk or has failed.</summary>
    public void WaitForSave()
    {
        if (_Save is { } save)
            Task.WaitAny(save);
    }

    /// <summary>Runs a step without the pause that follows a failed one.</summary>
    public void RetryNow()
    {
        _NextAttemptTime = 0;
        RunSyncStep();
    }

    /// <summary>Saves or sends all waiting commands at once, for example when the game ends. Events stay undelivered.</summary>
    public void Flush()
    {
        EndSave();
        if (IsStateSound)
            Synchronise(hasNewCommands: NewCommandCount > 0);
        EndSave();
    }

    public void SendCommandsToServer(CommandBatch batch, int hash)
    {
        int[] serials = [.. batch.commandsList.Select(command => command.SerialNumber)];
        if (serials.Length == 0)
        {
            Log.Info("CommandProcessor: I don't have anything to send. Have you got some exceptions in read/write commands log?");
            return;
        }

        byte[]? state = KeepsLog ? _Storage.UserProfile : _SharedLogic.SerializedState;
        var request = new ProcessCommandsBatchRequest { hashCode = hash, CommandCount = serials.Length, IsEditor = Build.IsDevelopment };
        _SyncRequest = _RequestQueue?.SendRequest(
            nameof(ProcessCommandsBatchRequest), new Request { ProcessCommandsBatchRequest = request },
            (response, _) => OnBatchAccepted(response, serials), _SharedLogic.Serializer.Serialize(batch), state);
    }

    public void WipeCommandsLogAndRequestsInQueue()
    {
        Log.Info("CommandProcessor: WipeCommandsLogAndRequestsInQueue()");
        if (_SyncRequest is not null)
            _RequestQueue?.CancelRequest(_SyncRequest);
        _SyncRequest = null;
        _Storage.RemoveCommandsRange(_Storage.FirstCommandSerial, _Storage.LastCommandSerial);
    }

    void DeliverEvents()
    {
        _AreEventsDelivered = true;
        try
        {
            _SharedLogic.FireEvents();
        }
        finally
        {
            _AreEventsDelivered = false;
        }
    }

    /// <returns>Whether there was something to do and nothing is known to have failed.</returns>
    bool Synchronise(bool hasNewCommands)
    {
        // Only one save runs at a time. The log cannot be read meanwhile either, since that would wait for the save.
        if (_Save is not null)
            return false;

        try
        {
            bool hasLogToSend = HasLogToSend;
            if (!hasNewCommands && !hasLogToSend)
                return false;

            // The log holds the commands that earlier frames have saved; those of this frame are sent in a later step.
            _LastSyncTime = _Clock.RealTime;
            bool isLogSound = true;
            if (hasLogToSend && NoRequestInProgress)
                isLogSound = SendFromLog();
            if (KeepsLog || _ConnectionSettings.UseLocalState)
            {
                bool isSaveSound = !hasNewCommands || BeginSave();
                return isLogSound && isSaveSound;
            }

            if (NoRequestInProgress)
            {
                SendCommandsToServer(RAMBuffer, _SharedLogic.GetStateControlHash());
                FinishSync(RAMBuffer.commandsList.Count);
            }

            return true;
        }
        catch (SaveException exception)
        {
            return Fail(StorageFailure(exception), exception);
        }
    }

    static string StorageFailure(Exception exception) =>
        $"Something went really wrong during operating with storage: {exception.Message} {exception.StackTrace}";

    /// <summary>
    /// Removes the commands before events are delivered, because those from the listeners must wait in the buffer for the next step.
    /// </summary>
    void FinishSync(int commands)
    {
        RAMBuffer.commandsList.RemoveRange(0, commands);
        OnSyncFinished?.Invoke();
    }

    bool BeginSave()
    {
        _StateToSave = new Lazy<ProfileSave>(TakeState);
        _Save = _Storage.Save(_StateToSave);
        _CommandsInSave = RAMBuffer.commandsList.Count;

        bool isAwaited = _IsNextSaveAwaited;
        _IsNextSaveAwaited = false;
        return !isAwaited || EndSave();
    }

    /// <summary>Copies what is saved. State and buffer cannot change meanwhile, since every command waits for this.</summary>
    ProfileSave TakeState() =>
        new(_SharedLogic.SerializedState, KeepsLog ? [.. RAMBuffer.ToStored(_SharedLogic.GetStateControlHash())] : []);

    /// <summary>Waits for the save, if there is one.</summary>
    /// <returns>Whether it succeeded.</returns>
    bool EndSave()
    {
        if (_Save is not { } save)
            return true;

        Task.WaitAny(save);
        int commands = _CommandsInSave;
        _CommandsInSave = 0;
        _Save = null;
        _StateToSave = null;
        if (save.Exception?.InnerException is { } failure)
        {
            _IsNextSaveAwaited = true;
            return Fail(StorageFailure(failure), failure);
        }

        if (KeepsLog)
            OnSyncReport?.Invoke($"Commands written to disk: {SerialsOf(RAMBuffer.commandsList.Take(commands))}");
        FinishSync(commands);
        return true;
    }

    /// <summary>
    /// Sends the oldest commands that ran under the same rules and definitions; the others follow when those are accepted.
    /// </summary>
    bool SendFromLog()
    {
        var log = _Storage.GetAllCommands();
        if (log is not [var first, ..])
            return true;

        var run = log.TakeWhile(next => next.SharedLogicCrc == first.SharedLogicCrc && next.DefinitionsVersion == first.DefinitionsVersion)
            .ToList();
        if (run[^1].Hash is not { } hash)
        {
            return Fail(run.Count == log.Count
                ? $"Can't find command hash in last command: #{run.Count - 1}"
                : $"Command version changed, but I can't find command hash in prev command: #{run.Count}");
        }

        var batch = new CommandBatch
        {
            commandsList = run.ConvertAll(stored => stored.ToCommand()),
            controlHash = hash,
            SharedLogicCrc = first.SharedLogicCrc,
            DefinitionsVersion = first.DefinitionsVersion,
        };
        OnSyncReport?.Invoke($"Commands read from disk: {SerialsOf(batch.commandsList)}");
        SendCommandsToServer(batch, hash);
        return true;
    }

    void OnBatchAccepted(Response response, int[] serials)
    {
        if (!KeepsLog)
            return;

        OnSyncReport?.Invoke($"Server response: {response.ResponseCode}. Commands sent to server: {string.Join(", ", serials)}");
        try
        {
            _Storage.RemoveCommandsRange(serials[0], serials[^1]);
        }
        catch (SaveException exception)
        {
            // The commands are sent again, and the backend skips those that it has already run.
            Log.Error($"Can't remove log bytes exception {exception.Message} {exception.StackTrace}");
        }
    }

    /// <summary>
    /// If the backend cannot reproduce our commands, its state replaces ours at the next start. If the player has only logged in elsewhere,
    /// the log stays, and the next start adds it to the backend's profile unless that has changed meanwhile.
    /// </summary>
    void OnFailedRequest(Response response, Exception failure)
    {
        if (response.ResponseCode is not (ResponseCode.HASH_CHECK_FAILED or ResponseCode.LOST_COMMANDS or ResponseCode.WRONG_SESSION
            or ResponseCode.UNSUPPORTED_COMMANDS))
        {
            return;
        }

        BlockedUntilGameRestart = true;
        if (response.ResponseCode == ResponseCode.WRONG_SESSION)
            return;

        try
        {
            _Storage.InTransaction(() =>
            {
                WipeCommandsLogAndRequestsInQueue();
                if (_ConnectionSettings.UseLocalState || KeepsLog)
                    _Storage.UserProfile = response.ActualUserProfile;
            });
        }
        catch (SaveException exception)
        {
            Log.Error(StorageFailure(exception));
        }
    }

    bool Fail(string message, Exception? cause = null)
    {
        _NextAttemptTime = _Clock.RealTime + SecondsBetweenAttempts;
        OnCriticalError(message, cause);
        return false;
    }

    static string SerialsOf(IEnumerable<Command> commands) => string.Join(", ", commands.Select(command => command.SerialNumber));
}
