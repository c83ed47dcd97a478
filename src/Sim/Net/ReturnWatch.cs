using Quill.Referee.Players;

namespace Zeph.Net;

/// <summary>
/// Notices in the times of the snapshots when this client is back after a lost line: after so long a silence another client has
/// commanded the player's units.
/// </summary>
public struct ReturnWatch
{
    int? _LastHeard;

    public bool IsBackAt(int timestamp)
    {
        bool wasAway = _LastHeard is { } last && Maths.TicksBetween(last, timestamp) > PlayersConnectionService.TTL;
        _LastHeard = timestamp;
        return wasAway;
    }
}
