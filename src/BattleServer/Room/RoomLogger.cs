namespace Quill.Room;

/// <summary>One room's access to the host's log. Lines that clients can cause at will are limited, so that nobody can flood it.</summary>
public sealed class RoomLogger(ILogger host) : ILogger
{
    const int MaxLinesPerLevel = 100;
    const int MaxReports = 1024;

    readonly HashSet<(string Sender, string Kind)> _Reported = [];
    int _Notes;
    int _Warnings;
    int _Errors;

    public void Log(object? message) => Write(host.Log, message, ref _Notes, "notes");

    public void LogWarning(object? message) => Write(host.LogWarning, message, ref _Warnings, "warnings");

    public void LogError(object? message) => Write(host.LogError, message, ref _Errors, "errors");

    /// <summary>Logs that something from a sender was ignored, once per sender and kind.</summary>
    public void LogIgnored(MessageHeader sender, string kind, string reason)
    {
        if (_Reported.Count < MaxReports && _Reported.Add((sender.UserId, kind)))
            host.LogWarning($"Ignored {kind} from {sender}: {reason}. Further ones of this kind from this sender are not logged.");
    }

    static void Write(Action<object?> write, object? message, ref int written, string level)
    {
        if (written == MaxLinesPerLevel)
            return;

        write(message);
        if (++written == MaxLinesPerLevel)
            write($"This room has logged {MaxLinesPerLevel} {level} and omits the rest.");
    }
}
