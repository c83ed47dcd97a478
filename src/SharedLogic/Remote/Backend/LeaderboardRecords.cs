/*
 * Holds the bodies of the leaderboard calls, each sent in its own field of Request. The keys fix
 * each value's place in the serialized data, so both ends must agree on them.
 */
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
public sealed class LeaderboardGetRankTop
{
    [Key(1)] public string? Type;
    [Key(2)] public int Amount;
    [Key(3)] public int From;
    [Key(4)] public int To;
}

[MessagePackObject]
public sealed class LeaderboardGetRankTopChunk
{
    [Key(1)] public string? Type;
    [Key(2)] public int LeagueIndex;
    /// <summary>
    /// LeagueIndex cannot be null, so 0 alone would not show whether an index was given.
    /// </summary>
    [Key(3)] public bool UseLeagueIndex;
}

[MessagePackObject]
public sealed class LeaderboardGetFacebookFriendsTop
{
    [Key(1)] public List<string>? Friends;
    [Key(2)] public string? Type;
}

/// <summary>
/// Has no fields, so its presence in Request is the whole message.
/// </summary>
[MessagePackObject]
public sealed class LeaderboardGetSeasonInfoRequest;
