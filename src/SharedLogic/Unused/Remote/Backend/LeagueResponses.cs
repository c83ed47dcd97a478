/*
 * Holds the replies of a league service and the records nested in them, written by MessagePack as
 * arrays with each key as a position. Both replies carry LeaguePlayerInfo, singly or as a ranking,
 * and that record in turn carries a SeasonEndInfo for each unclaimed reward. DivisionInfo is not
 * nested in the others.
 */
namespace TamberLib.Remote.Backend;

[MessagePackObject]
[UnusedByGame]
public sealed class LeagueRegisterResponse
{
    [Key(0)] public LeaguePlayerInfo? PlayerInfo;
    [Key(1)] public int CurrentSeason;
    [Key(2)] public DateTime SeasonStart;
    [Key(3)] public DateTime SeasonEnd;
}

[MessagePackObject]
[UnusedByGame]
public sealed class LeagueTopResponse
{
    [Key(0)] public LeaguePlayerInfo[]? Ranks;
    [Key(1)] public int PlayerRank;
}

/// <summary>A player's standing in the current season.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class LeaguePlayerInfo
{
    /// <summary>
    /// Keys start at 1 in this record, unlike its neighbours, so slot 0 goes out as nil and must
    /// stay in place for the later positions to match.
    /// </summary>
    [Key(1)] public Guid PlayerId;
    [Key(2)] public string? FacebookId;
    [Key(3)] public long Score;
    [Key(4)] public int Season;
    [Key(5)] public int LeagueLevel;
    [Key(6)] public Guid DivisionId;
    [Key(7)] public List<SeasonEndInfo>? UnclaimedRewards;
    [Key(8)] public string? Name;
    [Key(9)] public bool IsBot;
    [Key(10)] public long BestScore;
}

/// <summary>A group of players within a league.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class DivisionInfo
{
    [Key(0)] public Guid Id;
    [Key(1)] public int LeagueLevel;
    [Key(2)] public int Population;
    [Key(3)] public int Season;
    [Key(4)] public int BotsCount;
}

/// <summary>Where a player stood when a season ended.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class SeasonEndInfo
{
    [Key(0)] public int Season;
    [Key(1)] public int GlobalPlace;
    [Key(2)] public int LeaguePlace;
    [Key(3)] public int DivisionPlace;
    [Key(4)] public int LeagueLevel;
    [Key(5)] public int LeagueChange;
    [Key(6)] public long Score;
    [Key(7)] public int DivisionSize;
}
