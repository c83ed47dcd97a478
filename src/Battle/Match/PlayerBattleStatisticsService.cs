namespace Zeph.Match;

/// <summary>The local player's battle result data.</summary>
[NotBuilt]
public sealed class PlayerBattleStatisticsService;
