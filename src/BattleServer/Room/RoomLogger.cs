namespace Quill.Room;

/// <summary>The host's log as one room uses it. What clients can cause at will is limited, so that none of them can flood it.</summary>
public sealed class RoomLogger(ILogger host) : ILogger
{
    const int MaxErrors = 100;
    const int MaxSenders = 256;

    readonly HashSet<string> _ReportedSenders = [];
    int _Errors;

    public void Log(object? message) => host.Log(message);

    public void LogWarning(object? message) => host.LogWarning(message);

    public void LogError(object? message)
    {
        if (_Errors == MaxErrors)
            return;

        host.LogError(message);
        if (++_Errors == MaxErrors)
            host.LogError($"This room has logged {MaxErrors} errors and leaves out the rest.");
    }

    /// <summary>Notes that something a sender did was ignored: the first time only.</summary>
    public void LogIgnored(MessageHeader sender, string what)
    {
        if (_ReportedSenders.Count < MaxSenders && _ReportedSenders.Add(sender.UserId))
            host.LogWarning($"Ignored {what} from {sender}. Whatever else is ignored from there is not logged.");
    }
}
