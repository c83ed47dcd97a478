namespace TamberLib.Remote.Backend;

// In all of these, Type names the leaderboard.

[MessagePackObject]
public sealed class LeaderboardRegisterRecord
{
    [Key(1)] public double Score;
    [Key(2)] public string? Type;
    [Key(3)] public string? Name;
    [Key(4)] public string? FacebookId;
    [Key(5)] public bool Add;
}

[MessagePackObject]
public sealed class LeaderboardGetRank
{
    [Key(1)] public string? Type;
}

[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardGetRankResponse
{
    [Key(1)] public int Rank;
    [Key(2)] public bool UserFound;
}

[MessagePackObject]
public sealed class LeaderboardGetRankTop
{
    [Key(1)] public string? Type;
    [Key(2)] public int Amount;
    [Key(3)] public int From;
    [Key(4)] public int To;
}

[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardGetRankTopResponse
{
    [Key(1)] public List<LeaderboardRecord> Records { get; init; } = [];
}

[MessagePackObject]
public sealed class LeaderboardGetRankTopChunk
{
    [Key(1)] public string? Type;
    [Key(2)] public int LeagueIndex;
    [Key(3)] public bool UseLeagueIndex;
}

[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardGetRankTopChunkResponse
{
    [Key(1)] public List<LeaderboardRecord> Records { get; init; } = [];
}

[MessagePackObject]
public sealed class LeaderboardGetFacebookFriendsTop
{
    [Key(1)] public List<string>? Friends;
    [Key(2)] public string? Type;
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
public sealed class LeaderboardGetSeasonInfoRequest;

[MessagePackObject]
[UnusedByGame]
public sealed class LeaderboardGetSeasonInfoResponse
{
    [Key(1)] public string? SeasonId;
    [Key(2)] public int SeasonIndex;
}
