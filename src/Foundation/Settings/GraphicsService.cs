namespace Zeph.Settings;

/// <summary>Applies the graphics settings.</summary>
[NotBuilt]
public sealed class GraphicsService
{
    /// <summary>Multiplies every camera's field of view; only a tablet would widen it.</summary>
    public float FOVScale => 1;
}
