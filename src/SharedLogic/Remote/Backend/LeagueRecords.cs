/*
 * Holds the bodies of the league calls, each sent in its own field of Request. Each names its
 * player by Guid at key 0; unlike the leaderboard records, the keys here start at 0.
 */
namespace TamberLib.Remote.Backend;

[MessagePackObject]
public sealed class LeagueRegisterRequest
{
    [Key(0)] public Guid PlayerId;
    [Key(1)] public string? Name;
    [Key(2)] public string? FacebookId;
}

[MessagePackObject]
public sealed class LeaguePlayerGlobalRankRequest
{
    [Key(0)] public Guid PlayerId;
}

[MessagePackObject]
public sealed class LeaguePlayerLeagueRankRequest
{
    [Key(0)] public Guid PlayerId;
}

[MessagePackObject]
public sealed class LeagueDivisionRanksRequest
{
    [Key(0)] public Guid PlayerId;
}

[MessagePackObject]
public sealed class LeagueTopRequest
{
    [Key(0)] public Guid PlayerId;
    /// <summary>
    /// Left unset, this is sent as 0, as an int has no null.
    /// </summary>
    [Key(1)] public int Amount;
}

[MessagePackObject]
public sealed class LeagueGlobalTopRequest
{
    [Key(0)] public Guid PlayerId;
    [Key(1)] public int Amount;
}
