namespace Zeph.Events;

/// <summary>The reward for each day's visit.</summary>
[NotBuilt]
public sealed class DailyRewardService;
