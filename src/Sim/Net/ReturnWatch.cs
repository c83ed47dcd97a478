using Quill.Referee.Players;

namespace Zeph.Net;

/// <summary>
/// Detects from the times of the snapshots that this client is back after a lost connection. After such a long silence another client has
/// been running the player's units.
/// </summary>
public struct ReturnWatch
{
    int? _LastHeard;

    public bool DetectReturn(int timestamp)
    {
        bool wasAway = _LastHeard is { } last && Maths.TicksBetween(last, timestamp) > PlayersConnectionService.TTL;
        _LastHeard = timestamp;
        return wasAway;
    }
}
