namespace Zeph.Match;

/// <summary>Kill and control analytics.</summary>
[NotBuilt]
public sealed class BattleAnalyzeStatisticsService;
