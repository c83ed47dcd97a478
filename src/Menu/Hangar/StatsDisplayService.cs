namespace Zeph.Hangar;

/// <summary>Writes an item's stats for the player.</summary>
[NotBuilt]
public sealed class StatsDisplayService;
