namespace Zeph.Match;

/// <summary>Per-player damage and kill statistics.</summary>
[NotBuilt]
public sealed class DamageStatisticsService;
