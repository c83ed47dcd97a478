/*
 * Holds the replies to leaderboard queries, which MessagePack writes as arrays with each key as a
 * position. Keys here start at 1, so slot 0 goes out as nil, and renumbering a member would shift
 * the data for readers. The two top lists share one layout and carry LeaderboardRecord rows.
 */
namespace TamberLib.Remote.Backend;

[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardGetRankResponse
{
    [Key(1)] public int Rank;
    [Key(2)] public bool UserFound;
}

[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardGetRankTopResponse
{
    [Key(1)] public List<LeaderboardRecord> Records { get; init; } = [];
}

[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardGetRankTopChunkResponse
{
    [Key(1)] public List<LeaderboardRecord> Records { get; init; } = [];
}

/// <summary>One row of a leaderboard.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardRecord
{
    [Key(1)] public int Rank;
    [Key(2)] public string? Name;
    [Key(3)] public int Score;
    [Key(4)] public byte[]? UserId;
    [Key(5)] public string? FacebookId;
}

[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardGetSeasonInfoResponse
{
    [Key(1)] public string? SeasonId;
    [Key(2)] public int SeasonIndex;
}
