namespace Zeph.Lifecycle;

/// <summary>Knows the satellites of the local player.</summary>
[NotBuilt]
public sealed class SatelliteService;
