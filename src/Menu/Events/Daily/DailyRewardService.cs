namespace Zeph.Events.Daily;

/// <summary>The reward for each day's visit.</summary>
[NotBuilt]
public sealed class DailyRewardService;
