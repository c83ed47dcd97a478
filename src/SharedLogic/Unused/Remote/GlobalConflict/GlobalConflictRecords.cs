/*
 * Models a conflict as records that MessagePack writes as arrays, with each key as a position, so
 * a key must keep its number and meaning. GlobalConflictState is the root and holds the map,
 * stages, points of interest, quests, and donation levels and bonuses. These refer to one another
 * by id, team name or level, and the records themselves do not check that a target exists. Record
 * equality and copies made with "with" treat arrays as references, so a copied state shares its
 * nodes with the source.
 */
namespace TamberLib.Remote.GlobalConflict;

// These enumerations are sent as numbers, so the order must not change.

[UnusedByGame]
public enum NodeStatus { Neutral, Base, Captured }

[UnusedByGame]
public enum DonationBonusType { Unpecified, TeamPointsBuff }

[UnusedByGame]
public enum TeamAssignType { None, BasicAuto }

/// <summary>
/// Unknown is 0, so a stage whose id was not set does not pass for a real one.
/// </summary>
[UnusedByGame]
public enum StageType { Unknown, Cooldown, Donation, Battle, Final }

[UnusedByGame]
public enum PointOfInterestServerLogic { None, CaptureInterest }

/// <summary>A campaign of teams on a map of linked nodes. Only the model exists: no game or server runs one.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed record GlobalConflictState
{
    /// <summary>
    /// The validators want at least 1 here and in PrizesCount, which the defaults satisfy.
    /// </summary>
    [Key(0)] public int PrizePlaces { get; init; } = 100;
    [Key(1)] public int PrizesCount { get; init; } = 5;
    [Key(2)] public string? Id;
    /// <summary>
    /// The names must be unique, because ValidateBaseNodeForTeam uses them as dictionary keys.
    /// Nodes, points and players refer to a team by this name.
    /// </summary>
    [Key(3)] public string[] Teams { get; init; } = [];
    [Key(4)] public TeamAssignType AssignType;
    [Key(5)] public int CaptureTime;
    [Key(6)] public int LastRound;
    [Key(7)] public int BattleCost;
    [Key(8)] public MapState? Map;
    [Key(9)] public DonationBonusLevels[] DonationBonusLevels { get; init; } = [];
    [Key(10)] public DonationBonus[] DonationBonuses { get; init; } = [];
    [Key(11)] public StageDef[]? Stages;
    /// <summary>
    /// General levels run from 1 to this number, and each needs a point of interest: with 3, there
    /// must be points for levels 1, 2 and 3.
    /// </summary>
    [Key(12)] public int GeneralsCount;
    [Key(13)] public PointOfInterest[] PointsOfInterest { get; init; } = [];
    /// <summary>
    /// This limit and the next have no default, so a definition that leaves them out holds 0 and
    /// fails ValidateBasics.
    /// </summary>
    [Key(14)] public int MaxPointsOfInterestAtNode;
    [Key(15)] public int MaxSameTypePointsOfInterestAtNode;
    [Key(16)] public NodeQuest[] Quests { get; init; } = [];
    [Key(17)] public TeamState[] TeamsStates { get; init; } = [];
    [Key(18)] public DateTime StartTime;
    [Key(19)] public DateTime EndTime;
}

[MessagePackObject]
[UnusedByGame]
public sealed record MapState
{
    [Key(0)] public string? TextureId;
    [Key(1)] public NodeState[] Nodes { get; init; } = [];
}

/// <summary>A place on the map, whose coordinates range from -1 to 1.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed record NodeState
{
    /// <summary>
    /// Links and points of interest use this id. A point on node 0 would read as not deployed,
    /// since IsDeployed wants a NodeId above 0.
    /// </summary>
    [Key(0)] public int Id;
    [Key(1)] public string? GameMode;
    [Key(2)] public string? GameMap;
    /// <summary>
    /// Must name one of the conflict's teams if the status is Base. Each team needs at least one
    /// node that names it.
    /// </summary>
    [Key(3)] public string? BaseForTeam;
    /// <summary>
    /// ValidateBasics reports 0 here, except on a base.
    /// </summary>
    [Key(4)] public int WinPoints;
    [Key(5)] public int LosePoints;
    [Key(6)] public int NeutralThreshold;
    [Key(7)] public int CaptureThreshold;
    [Key(8)] public int CaptureBonus;
    [Key(9)] public int CaptureLimit;
    [Key(10)] public int ResultPoints;
    [Key(11)] public float SupportBonus;
    [Key(12)] public float BattleBonus;
    [Key(13)] public float RewardBonus;
    [Key(14)] public string? ContentBonus;
    [Key(15)] public float PositionX;
    [Key(16)] public float PositionY;
    /// <summary>
    /// Ids of neighbours, or null for none. A link counts only in the direction in which it is
    /// listed: if node 1 lists 2 but 2 does not list 1, a team that owns only node 2 cannot reach
    /// 1.
    /// </summary>
    [Key(17)] public int[]? LinkedNodes;
    [Key(18)] public NodeStatus NodeStatus;
    [Key(19)] public Dictionary<string, int>? TeamPoints;
    [Key(20)] public string? Owner;
    [Key(21)] public string? PointOfInterestId;
}

[MessagePackObject]
[UnusedByGame]
public sealed record StageDef
{
    [Key(0)] public StageType Id;
    [Key(1)] public TimeSpan Period;
}

/// <summary>Bonuses that a team puts on a node. They stay until <see cref="NextDeploy"/>, and can then be placed again.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed record PointOfInterest
{
    [Key(0)] public string? Id;
    /// <summary>
    /// 0 means that the point is not on the map.
    /// </summary>
    [Key(1)] public int NodeId;
    /// <summary>
    /// Null or empty lets any team use the point.
    /// </summary>
    [Key(2)] public string? OwnerTeam;
    [Key(3)] public TimeSpan BonusTime;
    [Key(4)] public TimeSpan DeployCooldown;
    [Key(5)] public DateTime BonusExpiryDate;
    [Key(6)] public DateTime NextDeploy;
    /// <summary>
    /// 0 marks an ordinary point. A higher value limits it to players with exactly this
    /// GeneralLevel, so a higher general cannot use it either.
    /// </summary>
    [Key(7)] public int GeneralLevel;
    /// <summary>
    /// When set, IsDeployable refuses the point to every player.
    /// </summary>
    [Key(8)] public bool Auto;
    [Key(9)] public PointOfInterestBonus[]? Bonuses;
    [Key(10)] public string? Type;
}

[MessagePackObject]
[UnusedByGame]
public sealed record PointOfInterestBonus
{
    [Key(0)] public string? ClientType;
    [Key(1)] public PointOfInterestServerLogic ServerType;
    [Key(2)] public decimal Value;
}

[MessagePackObject]
[UnusedByGame]
public sealed record NodeQuest
{
    [Key(0)] public string? Id;
    /// <summary>
    /// Levels must start at 0 and have no gaps, which ValidateQuests checks.
    /// </summary>
    [Key(1)] public int QuestLevel;
    [Key(2)] public string? ClientType;
    [Key(3)] public bool Auto;
    [Key(4)] public TimeSpan ActiveTime;
    [Key(5)] public TimeSpan DeployCooldown;
    [Key(6)] public string? RewardId;
    /// <summary>
    /// Single quests may have weight 0, but the weights of a level must not add up to 0.
    /// </summary>
    [Key(7)] public int Weight;
}

[MessagePackObject]
[UnusedByGame]
public sealed record PlayerState
{
    [Key(0)] public string? Id;
    [Key(1)] public string? ConflictId;
    [Key(2)] public string? TeamId;
    [Key(3)] public int WinPoints;
    [Key(4)] public int DonationPoints;
    [Key(5)] public int GeneralLevel;
    /// <summary>
    /// Key 6 is unassigned and goes out as nil. Closing the gap would move the members after it to
    /// other positions.
    /// </summary>
    [Key(7)] public DonationBonus[] DonationBonuses { get; init; } = [];
    /// <summary>
    /// Set to the clock's time when the record is created, unless an initializer gives another.
    /// </summary>
    [Key(8)] public DateTime RegisterTime { get; init; } = Clock.ThreadUtcNow;
    [Key(9)] public string? Name;
}

[MessagePackObject]
[UnusedByGame]
public sealed record TeamState
{
    [Key(0)] public string? Id;
    [Key(1)] public int WinPoints;
    [Key(2)] public int ResultPoints;
    [Key(3)] public int DonationPoints;
    [Key(4)] public DonationBonus[] DonationBonuses { get; init; } = [];
}

/// <summary>What a team or one player must have donated to reach a level.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed record DonationBonusLevels
{
    [Key(0)] public int Level;
    /// <summary>
    /// Team and personal levels are numbered separately, so level 1 can occur once with true and
    /// once with false.
    /// </summary>
    [Key(1)] public bool Team;
    [Key(2)] public int Threshold;
}

[MessagePackObject]
[UnusedByGame]
public sealed record DonationBonus
{
    [Key(0)] public string? ClientType;
    [Key(1)] public DonationBonusType ServerType;
    [Key(2)] public bool Team;
    [Key(3)] public decimal Value;
    /// <summary>
    /// Together with Team, this ties the bonus to its row in DonationBonusLevels. Levels count from
    /// 1, so an unset 0 is reported.
    /// </summary>
    [Key(4)] public int Level;
}

/// <summary>The counts are at the index of their team.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed record TeamPlayersStat
{
    [Key(0)] public string? ConflictId;
    [Key(1)] public string[]? Teams;
    [Key(2)] public int[]? PlayersCount;
    [Key(3)] public int[]? GeneralsCount;
}
