namespace TamberLib.Remote.Backend;

/// <summary>The numbers are sent, so the order must not change.</summary>
[UnusedByGame(Instead = "Zeph.Signals.MatchResult")]
public enum MatchResult { None, Win, Lose, Draw }

[MessagePackObject]
[UnusedByGame]
public sealed class MatchEnd
{
    [Key(0)] public string? MatchId;
    [Key(2)] public MatchResult Result;
    [Key(3)] public Dictionary<string, string>? Extra;
}

/// <summary>The result of a global conflict for one player.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class ConflictResult
{
    [Key(0)] public string? ConflictId;
    [Key(1)] public string? WinnerTeam;
    [Key(2)] public string? MyTeam;
    [Key(3)] public int MyPlace;
    [Key(4)] public int MySector;
    [Key(5)] public List<ConflictResultPoints>? ResultPoints;
    [Key(6)] public string? TeamRewardId;
    [Key(7)] public string? LeaderboardRewardId;
}

[MessagePackObject]
[UnusedByGame]
public sealed class ConflictResultPoints
{
    [Key(0)] public string? Team;
    [Key(1)] public int Points;
}
