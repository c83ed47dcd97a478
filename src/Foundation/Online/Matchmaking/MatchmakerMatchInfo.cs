namespace Zeph.Online.Matchmaking;

/// <summary>The match that has been found.</summary>
[NotBuilt]
public sealed class MatchmakerMatchInfo
{
    public string Map { get; set; } = "";
    public string RoomName { get; set; } = "";
    public int Rank { get; set; }

    /// <summary>Those of its players that are no bots.</summary>
    public int RealPlayersCount { get; set; }
}
