namespace Zeph.Analytics;

/// <summary>Grades how good a battle was for the player.</summary>
[NotBuilt]
public sealed class BattleQualityService;
