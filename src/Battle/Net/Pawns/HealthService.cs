namespace Zeph.Net.Pawns;

/// <summary>Health from snapshots.</summary>
[NotBuilt]
public sealed class HealthService;
