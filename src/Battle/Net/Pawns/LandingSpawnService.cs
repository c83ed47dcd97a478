namespace Zeph.Net.Pawns;

/// <summary>Landing spawn state from snapshots.</summary>
[NotBuilt]
public sealed class LandingSpawnService;
