namespace Zeph.Hud;

/// <summary>Spawn and death events for the statistics panel.</summary>
[NotBuilt]
public sealed class BattleStatsDataProviderService;
