namespace Zeph.Markers;

/// <summary>Death markers.</summary>
[NotBuilt]
public sealed class DeathMarkerService;
