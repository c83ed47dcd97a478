using TamberLib.Progress.Battles;

namespace TamberLib.Progress.HolidayEvents;

[MessagePackObject]
public sealed class HolidayLeaderboardsModuleState
{
    [Key(1)] public List<EventState> EventStates { get; init; } = [];
}

/// <summary>An event on whose leaderboard the player has an entry.</summary>
[MessagePackObject]
public sealed class EventState
{
    [Key(1)] public string? EventId;
    [Key(2)] public bool LeaderboardRewardClaimed;
}

/// <summary>The player's progress in an event when the calendar moved on.</summary>
[MessagePackObject]
public sealed class PastEventState
{
    [Key(0)] public string EventId = "";
    [Key(1)] public int EventPoints;
    [Key(2)] public long FreePointsTimeOfEnd;
    [Key(3)] public List<int> ClaimedSteps = [];
}

[MessagePackObject]
public sealed class HolidayEventBattleRewardModuleState : IItemRewardTimerModuleState
{
    [Key(0)] public SortedMap<long> ItemRewardTimeOfEnds { get; init; } = [];
}
