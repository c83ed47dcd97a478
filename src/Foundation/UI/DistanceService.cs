namespace Zeph.UI;

/// <summary>Writes distances for the player.</summary>
[NotBuilt]
public sealed class DistanceService;
