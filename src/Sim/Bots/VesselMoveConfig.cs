namespace Zeph.Bots;

/// <summary>How bots steer.</summary>
[ContentKind]
public sealed class VesselMoveConfig : DataAsset
{
    /// <summary>The addition to the rudder's gain of 1, by the engine's power in thousands.</summary>
    public Curve RudderByEnginePower { get; init; } = Curve.Constant(0);
}
