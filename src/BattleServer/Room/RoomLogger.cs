namespace Quill.Room;

/// <summary>
/// One room's access to the host's log. Lines that clients can cause at will are limited for each player, so that nobody can flood it or
/// use up the lines about others.
/// </summary>
public sealed class RoomLogger(ILogger host) : ILogger
{
    const int MaxLinesPerLevel = 100;
    const int MaxReports = 1024;

    readonly HashSet<(string Sender, string Kind)> _Reported = [];
    readonly Dictionary<(string? Causer, string Level), int> _Written = [];

    /// <summary>The player for whom the room is doing something; null while it acts by itself.</summary>
    public string? Causer { get; private set; }

    /// <summary>Counts what is logged as caused by a player, until the result is disposed.</summary>
    public Charge ChargeTo(string userId)
    {
        var charge = new Charge(this, Causer);
        Causer = userId;
        return charge;
    }

    public void Log(object? message) => Write(host.Log, message, "notes");

    public void LogWarning(object? message) => Write(host.LogWarning, message, "warnings");

    public void LogError(object? message) => Write(host.LogError, message, "errors");

    /// <summary>Logs that something from a sender was ignored, once per sender and kind.</summary>
    public void LogIgnored(MessageHeader sender, string kind, string reason)
    {
        if (_Reported.Count < MaxReports && _Reported.Add((sender.UserId, kind)))
            host.LogWarning($"Ignored {kind} from {sender}: {reason}. Further ones of this kind from this sender are not logged.");
    }

    void Write(Action<object?> write, object? message, string level)
    {
        int written = _Written.GetValueOrDefault((Causer, level));
        if (written == MaxLinesPerLevel)
            return;

        write(message);
        written++;
        _Written[(Causer, level)] = written;
        if (written == MaxLinesPerLevel)
            write($"{Causer ?? "This room"} has caused {MaxLinesPerLevel} {level}; the rest are omitted.");
    }

    public readonly ref struct Charge(RoomLogger logger, string? before)
    {
        public void Dispose() => logger.Causer = before;
    }
}
