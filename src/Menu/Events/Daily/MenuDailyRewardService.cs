namespace Zeph.Events.Daily;

/// <summary>Daily reward window.</summary>
[NotBuilt]
public sealed class MenuDailyRewardService;
