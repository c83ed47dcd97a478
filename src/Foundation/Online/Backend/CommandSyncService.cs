using Quill.Services;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.State.SaveSystem;
using Zeph.UI;

namespace Zeph.Online.Backend;

/// <summary>Saves the commands of each frame at its end, and tells the player when that, or a command, has failed.</summary>
public sealed class CommandSyncService : ILoadableService
{
    const string LogTag = "SaveSystem";

    [Dependency] readonly CommandProcessor _CommandProcessor = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly ServerLog _ServerLog = null!;
    [Dependency] readonly IRequestQueue _RequestQueue = null!;
    [Dependency] readonly IStorage _Storage = null!;

    MessageScreen? _SaveMessage;
    SaveFault _ToldFault;
    bool _HasToldOfFailedRule;

    public void Load()
    {
        var app = App.Current;
        app.LateFrame += _CommandProcessor.RunSyncStep;
        if (app.IsSteady)
            app.LateFrame += _CommandProcessor.WaitForSave;
        app.Quitting += _CommandProcessor.Flush;
        app.PauseChanged += _SharedTime.OnApplicationPause;
        _CommandProcessor.CriticalError += OnCriticalError;
        _CommandProcessor.OnSyncFinished += CloseSaveMessage;
        _CommandProcessor.OnSyncReport += line => _ServerLog.Log(ServerLogLevel.Log, LogTag, line);
    }

    void OnCriticalError(string message, Exception? cause)
    {
        _ServerLog.Log(ServerLogLevel.Error, LogTag, message);
        if (App.Current.IsQuitting)
            return;

        if (cause is SaveException failure)
        {
            // Each fault needs its own answer, so a message about an earlier one would mislead.
            if (failure.Fault != _ToldFault)
                CloseSaveMessage();
            _ToldFault = failure.Fault;
            _SaveMessage ??= SaveMessages.CannotSave(failure, retry: () => SaveAgain(failure.Fault));
        }
        else if (!_HasToldOfFailedRule && !_RequestQueue.IsFrozen)
        {
            _HasToldOfFailedRule = true;
            SaveMessages.CommandFailed(cause?.Message ?? message);
        }
    }

    void SaveAgain(SaveFault fault)
    {
        _SaveMessage = null;
        try
        {
            if (fault == SaveFault.Replaced)
                _Storage.Recreate();
        }
        catch (SaveException exception)
        {
            // Whatever the cause, there is still no file into which the game could save by itself.
            _CommandProcessor.OnCriticalError(exception.Message, new SaveException(SaveFault.Replaced, exception.Message, exception));
            return;
        }

        _CommandProcessor.RetryNow();
    }

    /// <summary>The game keeps trying to save, so the message can be out of date before the player has answered it.</summary>
    void CloseSaveMessage()
    {
        _SaveMessage?.Object.Destroy();
        _SaveMessage = null;
    }
}
