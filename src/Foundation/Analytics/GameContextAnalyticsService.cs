namespace Zeph.Analytics;

/// <summary>Whether battle analytics events may be sent (not in game mode 100).</summary>
[NotBuilt]
public sealed class GameContextAnalyticsService;
