using TamberLib.Remote.Backend;
using TamberLib.State.SaveSystem;

namespace TamberLib.State.Commands;

/// <summary>
/// All changes of the player's state go through this class. It gives a command its time and number, runs it at once and keeps it until
/// <see cref="RunSyncStep"/> saves or sends it.
/// </summary>
/// <remarks>A command that throws may have left the state half changed. From then on nothing is run or saved until a restart.</remarks>
public sealed partial class CommandProcessor : IDependent
{
    const string CriticalException = "CRITICAL EXCEPTION IN SHARED LOGIC: ";

    [Dependency] readonly ISharedLogic _SharedLogic = null!;
    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly IStorage _Storage = null!;
    [Dependency] readonly ITimeProvider _SharedTime = null!;
    [Dependency] readonly Clock _Clock = null!;
    [Dependency] readonly IRequestQueue? _RequestQueue;

    bool _CommandInProgress, _HasToldOfFrozenQueue;
    List<byte[]>? _Collected;

    public event Action? OnCommandProcessed;

    /// <summary>Something that the player must be told: a rule has failed or, with a <see cref="SaveException"/>, saving has.</summary>
    public event Action<string, Exception?>? CriticalError;

    /// <summary>The commands that are not saved or sent yet.</summary>
    public CommandBatch RAMBuffer { get; } = new();

    /// <summary>The backend has a different state: commands are silently refused.</summary>
    public bool BlockedUntilGameRestart { get; set; }

    /// <summary>The account was reset. The reset itself is still saved and sent, but further commands are silently refused.</summary>
    public bool IsClosed { get; set; }

    public long CommandTimestamp => _SharedTime.Now.Ticks;

    public int FirstCommandSerialNumber => _Storage.FirstCommandSerial;

    public int LastCommandSerialNumber => _Storage.LastCommandSerial;

    public void OnInjected() => _RequestQueue?.OnFailed += OnFailedRequest;

    /// <summary>Runs a command record; <see cref="SharedLogicCommand"/> is the typed wrapper for it.</summary>
    public T? Execute<T>(ICommand command, T? whenRefused = default)
    {
        _IsNextSaveAwaited |= command is IPaidCommand;
        return ExecuteCommand(CommandTable.Encode(_SharedLogic.Serializer, command), whenRefused: whenRefused);
    }

    /// <summary>The commands that an action gives, for <see cref="ExecuteCommand"/>. None of them runs now.</summary>
    public List<byte[]> Collect(Action giveCommands)
    {
        _Collected = [];
        try
        {
            giveCommands();
            return _Collected;
        }
        finally
        {
            _Collected = null;
        }
    }

    /// <param name="commandData">The bytes of a <see cref="CommandContainer"/>.</param>
    public T? ExecuteCommand<T>(byte[] commandData, Action? onProcessingFinished = null, T? whenRefused = default)
    {
        if (BlockedUntilGameRestart || IsClosed)
            return whenRefused;
        if (_RequestQueue is { IsFrozen: true })
        {
            // A timer that is due gives its command again in every frame.
            if (!_HasToldOfFrozenQueue)
                OnCriticalError(CriticalException + "request queue is frozen");
            _HasToldOfFrozenQueue = true;
            return whenRefused;
        }

        if (_Collected is not null)
        {
            _Collected.Add(commandData);
            return whenRefused;
        }

        if (_CommandInProgress)
            throw new InvalidOperationException("You can't call Shared Logic command during execution of another command");

        // What listeners do at the end of a frame still belongs to that frame: the state must already be serialized, but need not be on the
        // disk.
        if (_AreEventsDelivered)
            _ = _StateToSave?.Value;
        else
            WaitForSave();

        _CommandInProgress = true;
        var result = ProcessCommand<T>(new Command
        {
            Timestamp = CommandTimestamp,
            SerialNumber = _SharedLogic.CommandSerialNumber + 1,
            SerializedCommandData = commandData,
        });
        _CommandInProgress = false;

        onProcessingFinished?.Invoke();
        if (_ConnectionSettings.DontPackMultipleCommands)
        {
            _IsNextSaveAwaited = true;
            RunSyncStep();
            DeliverEvents();
        }

        return result;
    }

    /// <summary>Applies the commands that the backend has not accepted yet to a state from the backend.</summary>
    [UnusedByGame]
    public void ApplyCommandsFromLogToState(ISharedLogic tmpSharedLogic) =>
        tmpSharedLogic.ApplyCommands(_Storage.GetAllCommands().ConvertAll(stored => stored.ToCommand()));

    public void OnCriticalError(string message, Exception? cause = null)
    {
        Log.Error("CommandProcessor: " + message);
        CriticalError?.Invoke(message, cause);
    }

    T? ProcessCommand<T>(Command command)
    {
        try
        {
            RAMBuffer.commandsList.Add(command);
            RAMBuffer.SharedLogicCrc = _ConnectionSettings.SharedConfig.SharedLogicCrc;
            RAMBuffer.DefinitionsVersion = _ConnectionSettings.SharedConfig.DefinitionsVersion;
            var result = _SharedLogic.Process<T>(command);
            OnCommandProcessed?.Invoke();
            return result;
        }
        catch (Exception exception)
        {
            OnCriticalError($"{CriticalException}{exception.InnerException}\n{exception.Message}\n{exception.StackTrace}", exception);
            throw new InvalidOperationException(_SharedLogic.PlayerId.ToString(), exception);
        }
    }
}
