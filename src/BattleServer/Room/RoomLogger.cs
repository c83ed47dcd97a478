namespace Quill.Room;

/// <summary>The host's log as one room uses it. What clients can cause at will is limited, so that none of them can flood it.</summary>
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

    /// <summary>Notes that something a sender did was ignored: once for each sender and kind of thing.</summary>
    public void LogIgnored(MessageHeader sender, string kind, string reason)
    {
        if (_Reported.Count < MaxReports && _Reported.Add((sender.UserId, kind)))
            host.LogWarning($"Ignored {kind} from {sender}: {reason}. More of this kind from there is not logged.");
    }

    static void Write(Action<object?> write, object? message, ref int written, string level)
    {
        if (written == MaxLinesPerLevel)
            return;

        write(message);
        if (++written == MaxLinesPerLevel)
            write($"This room has logged {MaxLinesPerLevel} {level} and leaves out the rest.");
    }
}
