namespace Zeph.Events;

/// <summary>Daily reward window.</summary>
[NotBuilt]
public sealed class MenuDailyRewardService;
