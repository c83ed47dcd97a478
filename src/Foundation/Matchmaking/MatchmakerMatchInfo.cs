namespace Zeph.Matchmaking;

/// <summary>The match that has been found.</summary>
[NotBuilt]
public sealed class MatchmakerMatchInfo
{
    public string Map { get; set; } = "";
}
