namespace Zeph.Hangar;

/// <summary>Moves the spawned owned ships along the scene's spline.</summary>
[NotBuilt]
public sealed class OwnedSpawnsMovementService;
