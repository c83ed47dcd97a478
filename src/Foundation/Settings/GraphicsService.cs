namespace Zeph.Settings;

/// <summary>Applies the graphics settings.</summary>
[NotBuilt]
public sealed class GraphicsService;
