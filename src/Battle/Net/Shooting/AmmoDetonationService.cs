namespace Zeph.Net.Shooting;

/// <summary>Detonated ammunition sectors from snapshots.</summary>
[NotBuilt]
public sealed class AmmoDetonationService;
