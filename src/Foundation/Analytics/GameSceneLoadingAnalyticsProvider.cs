namespace Zeph.Analytics;

/// <summary>Reports the loading of a battle's map.</summary>
[NotBuilt]
public sealed class GameSceneLoadingAnalyticsProvider;
