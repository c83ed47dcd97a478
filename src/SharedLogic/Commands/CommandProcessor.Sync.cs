using TamberLib.Backend;
using TamberLib.Modules;
using TamberLib.SaveSystem;

namespace TamberLib.Commands;

// What becomes of the commands once they have run.
public sealed partial class CommandProcessor
{
    /// <summary>A disk that refused a write is not asked again every frame.</summary>
    const double SecondsBetweenAttempts = 2;

    RequestQueueItem? _SyncRequest;
    double _LastSyncTime, _NextAttemptTime;

    /// <summary>The commands so far are on the disk, or on their way to the backend.</summary>
    public event Action? OnSyncFinished;

    /// <summary>A line for the remote log on each step of the commands' way. They are too many for the game's own.</summary>
    public event Action<string>? OnSyncReport;

    /// <summary>Allowing it runs a step at once.</summary>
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

    /// <summary>The clock stands still within a frame, so no time-out means at any time.</summary>
    public bool IsTimeToSync => _ConnectionSettings.CommandsSyncTimeout <= 0 || _ConnectionSettings.CommandsSyncTimeout < TimeSinceLastSync;

    public bool HaveDataInRAM => RAMBuffer.commandsList.Count >= _ConnectionSettings.CommandsBatchSize;

    public bool NoRequestInProgress => _SyncRequest is null or { Finished: true };

    /// <summary>Whether every command so far is where a restart finds it: on this device, or accepted by the backend.</summary>
    public bool IsEverythingKept => RAMBuffer.commandsList.Count == 0
        && (_ConnectionSettings.UseLocalState || (NoRequestInProgress && !HasLogToSend));

    bool KeepsLog => _ConnectionSettings is { UseLocalState: false, EnableOfflineSharedLogic: true };

    bool HasLogToSend => KeepsLog && _Storage.IsHaveAnyCommands;

    bool IsStateSound => !BlockedUntilGameRestart && !_CommandInProgress;

    /// <summary>Runs at the end of every frame: saves or sends the new commands, then delivers the events that they scheduled.</summary>
    public void RunSyncStep()
    {
        if (IsStateSound && SyncAllowed && IsTimeToSync && _Clock.RealTime >= _NextAttemptTime && Synchronise(HaveDataInRAM))
            _SharedLogic.FireEvents();
    }

    /// <summary>A step without the pause that follows a failed one.</summary>
    public void RetryNow()
    {
        _NextAttemptTime = 0;
        RunSyncStep();
    }

    /// <summary>Saves or sends what is waiting, however little and however soon, as when the game ends. Events stay undelivered.</summary>
    public void Flush()
    {
        if (IsStateSound)
            Synchronise(hasNewCommands: RAMBuffer.commandsList.Count > 0);
    }

    public void SendCommandsToServer(CommandBatch batch, int hash)
    {
        int[] serials = [.. batch.commandsList.Select(command => command.SerialNumber)];
        if (serials.Length == 0)
        {
            Log.Info("CommandProcessor: I don't have anything to send. Have you got some exceptions in read/write commands log?");
            return;
        }

        var request = new ProcessCommandsBatchRequest { hashCode = hash, CommandCount = serials.Length, IsEditor = Build.IsDevelopment };
        _SyncRequest = _RequestQueue?.SendRequest(
            nameof(ProcessCommandsBatchRequest), new Request { ProcessCommandsBatchRequest = request },
            (response, _) => OnBatchAccepted(response, serials), _SharedLogic.Serializer.Serialize(batch), _SharedLogic.SerializedState);
    }

    public void WipeCommandsLogAndRequestsInQueue()
    {
        Log.Info("CommandProcessor: WipeCommandsLogAndRequestsInQueue()");
        if (_SyncRequest is not null)
            _RequestQueue?.CancelRequest(_SyncRequest);
        _SyncRequest = null;
        _Storage.RemoveCommandsRange(_Storage.FirstCommandSerial, _Storage.LastCommandSerial);
    }

    /// <returns>Whether there was something to do and it went well.</returns>
    bool Synchronise(bool hasNewCommands)
    {
        try
        {
            if (!hasNewCommands && !HasLogToSend)
                return false;

            _LastSyncTime = _Clock.RealTime;
            if (KeepsLog)
            {
                WriteLog();
                return !NoRequestInProgress || SendFromLog();
            }

            if (_ConnectionSettings.UseLocalState)
                _Storage.UserProfile = _SharedLogic.SerializedState;
            else if (NoRequestInProgress)
                SendCommandsToServer(RAMBuffer, _SharedLogic.GetStateControlHash());
            else
                return true;

            FinishSync();
            return true;
        }
        catch (SaveException exception)
        {
            return Fail(StorageFailure(exception), exception);
        }
    }

    static string StorageFailure(SaveException exception) =>
        $"Something went really wrong during operating with storage: {exception.Message} {exception.StackTrace}";

    // The buffer is emptied before events are delivered: commands that their listeners give must wait in it for the next step.
    void FinishSync()
    {
        RAMBuffer.commandsList.Clear();
        OnSyncFinished?.Invoke();
    }

    void WriteLog()
    {
        if (RAMBuffer.commandsList.Count == 0)
            return;

        _Storage.InTransaction(() =>
        {
            foreach (var command in RAMBuffer.ToStored(_SharedLogic.GetStateControlHash()))
                _Storage.AddCommand(command);
            _Storage.UserProfile = _SharedLogic.SerializedState;
        });
        OnSyncReport?.Invoke($"Commands written to disk: {SerialsOf(RAMBuffer)}");
        FinishSync();
    }

    /// <summary>
    /// Sends the oldest commands that ran under the same rules and definitions; the others follow when these are accepted.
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
        OnSyncReport?.Invoke($"Commands read from disk: {SerialsOf(batch)}");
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
            // They are sent again, and the backend passes over what it knows.
            Log.Error($"Can't remove log bytes exception {exception.Message} {exception.StackTrace}");
        }
    }

    /// <summary>When the backend cannot follow our commands, its state holds from the next start on.</summary>
    void OnFailedRequest(Response response, Exception failure)
    {
        if (response.ResponseCode is not (ResponseCode.HASH_CHECK_FAILED or ResponseCode.LOST_COMMANDS or ResponseCode.WRONG_SESSION
            or ResponseCode.UNSUPPORTED_COMMANDS))
        {
            return;
        }

        BlockedUntilGameRestart = true;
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

    static string SerialsOf(CommandBatch batch) => string.Join(", ", batch.commandsList.Select(command => command.SerialNumber));
}
