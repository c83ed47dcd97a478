namespace Zeph.Analytics;

/// <summary>Gate of battle analytics.</summary>
[NotBuilt]
public sealed class BattleAnalyticsService;
