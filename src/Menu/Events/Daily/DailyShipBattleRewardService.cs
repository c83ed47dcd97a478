namespace Zeph.Events.Daily;

/// <summary>Daily ship battle reward widget.</summary>
[NotBuilt]
public sealed class DailyShipBattleRewardService;
