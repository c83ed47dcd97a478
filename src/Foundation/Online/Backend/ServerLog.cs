using System.Collections;
using System.Collections.Concurrent;
using System.Text.Json;
using Quill.Services;
using Quill.Toolbox;
using TamberLib.Collections;
using TamberLib.Remote.Backend;
using Vantor.Devices;
using Vantor.Web;
using Zeph.Online;

namespace TamberLib.Online.Backend;

/// <summary>The numbers are sent, so the order must not change.</summary>
public enum ServerLogLevel { Log, Debug, Error, Exception }

public sealed record LogMessage(
    DateTime Time, string Message, string Tag, ServerLogLevel Type, Guid PlayerId, string PlayerIdString, string Game, string BuildVersion,
    int Platform);

public sealed record LogMessagesGroup(List<LogMessage> Messages);

public sealed record LogErrorsPack(string Game, List<string> Errors);

/// <summary>
/// Uploads tagged lines to the log server, if the configuration requires it. Unsent lines are kept in a file when the game ends.
/// </summary>
public sealed class ServerLog : ILoadableService
{
    public const string FileName = "serverLog.bin", GameName = "Zeph";

    const string NumberKey = "ServerLogMessageNumber", Json = "application/json";
    const int MaxResendAttemps = 15, DesktopPlatform = 3, MaxFileBytes = 1024 * 1024;

    /// <summary>With these limits the oldest lines are dropped before the backlog exceeds what the server accepts at once.</summary>
    const int MaxMessages = 200, MaxMessageLength = 1000;

    [Dependency] readonly Config _Config = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly ITimeProvider _SharedTime = null!;
    [Dependency] readonly IPlayerIdProvider _Player = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly RingBuffer<LogMessage> _Messages = new(MaxMessages);
    readonly ConcurrentQueue<string> _Errors = [];
    readonly Lock _UsingFile = new();

    bool IsEnabled => _Config.LogServerEnabled && _Session.Server is not null;

    string Address => _Config.LogServer.Length > 0 ? _Config.LogServer : $"{_Session.Server!.Web}log/";

    string ServerLogPath => Path.Combine(_Session.SaveFolder, FileName);

    public void Load()
    {
        if (!IsEnabled)
            return;

        Restore();
        _VantorEventProvider.OnAppFocus += _ => Save();
        _VantorEventProvider.OnAppPause += _ => Save();
        _VantorEventProvider.OnAppQuit += Close;
        _VantorEventProvider.Start(Upload());
        if (!_Config.LogCollectVantorErrors)
            return;
        Vantor.Log.Written += CollectError;
        _VantorEventProvider.Start(UploadErrors());
    }

    public void Log(ServerLogLevel level, string tag, string message)
    {
        if (!IsEnabled)
            return;

        var preferences = App.Current.Preferences;
        int number = preferences.GetInt(NumberKey) + 1;
        preferences.SetInt(NumberKey, number);
        var player = _Player.PlayerId;
        _Messages.Add(new LogMessage(
            _SharedTime.Now, $"{number} {Shortened(message)}", tag, level, player, player.ToString(), GameName,
            Device.AppVersion, DesktopPlatform));
    }

    static byte[] Written(List<LogMessage> messages) => JsonSerializer.SerializeToUtf8Bytes(new LogMessagesGroup(messages));

    static string Shortened(string message) => message[..Math.Min(message.Length, MaxMessageLength)];

    void AccessFileSafely(Action work)
    {
        try
        {
            lock (_UsingFile)
                work();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            Vantor.Log.Warning($"{FileName} cannot be used: {exception.Message}");
        }
    }

    void Restore() => AccessFileSafely(() =>
    {
        if (new FileInfo(ServerLogPath) is not { Exists: true } file)
            return;
        if (file.Length > MaxFileBytes)
            Vantor.Log.Info("Server log is too big. Destroying server log");
        else
            JsonSerializer.Deserialize<LogMessagesGroup>(File.ReadAllBytes(ServerLogPath))?.Messages.ForEach(_Messages.Add);
    });

    void Save() => AccessFileSafely(() =>
    {
        if (_Messages.Count > 0)
            SafeFile.WriteBytes(ServerLogPath, Written([.. _Messages]));
        else if (IsEnabled)
            File.Delete(ServerLogPath);
    });

    void Close()
    {
        Vantor.Log.Written -= CollectError;
        Save();
    }

    IEnumerator Upload()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            if (_Messages.Count > 0)
                yield return UploadOnce([.. _Messages]);
        }
    }

    IEnumerator UploadOnce(List<LogMessage> sent)
    {
        // This also runs in battle, where no frame may wait for a slow disk.
        byte[] body = Written(sent);
        string path = ServerLogPath;
        yield return App.Current.Workers.Run(() => AccessFileSafely(() => SafeFile.WriteBytes(path, body)));
        for (int retry = 0; retry <= MaxResendAttemps; retry++)
        {
            yield return Wait.RealSeconds(retry);
            var request = WebRequest.Post(Address + "WriteLog.ashx", body, Json);
            yield return request;
            if (!request.Result.IsSuccess)
                continue;

            sent.ForEach(message => _Messages.Remove(message));
            AccessFileSafely(() => File.Delete(ServerLogPath));
            yield break;
        }

        Vantor.Log.Warning("Unable to send log to server " + Address);
    }

    /// <summary>Called on any thread that writes to the log.</summary>
    void CollectError(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error && _Errors.Count < MaxMessages)
            _Errors.Enqueue(Shortened(entry.Message));
    }

    IEnumerator UploadErrors()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            List<string> errors = [];
            while (_Errors.TryDequeue(out string? error))
                errors.Add(error);
            if (errors.Count > 0)
                WebRequest.Post(Address + "CountLogError.ashx",
                    JsonSerializer.SerializeToUtf8Bytes(new LogErrorsPack(GameName, errors)), Json);
        }
    }
}
