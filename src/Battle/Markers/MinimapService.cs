namespace Zeph.Markers;

/// <summary>Minimap.</summary>
[NotBuilt]
public sealed class MinimapService;
