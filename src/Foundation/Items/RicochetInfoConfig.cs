namespace Zeph.Items;

/// <summary>How a shell flies on after it has glanced off. The factors are shares of its speed that it loses.</summary>
[ContentKind]
public sealed class RicochetInfoConfig : DataAsset
{
    /// <summary>Degrees by which it may stray from the mirrored direction.</summary>
    public float MaxAngleDeviation = 10;

    public float MaxAngleDecelerationFactor = 0.1f;
    public float MinRandomDecelerationFactor;
    public float MaxRandomDecelerationFactor = 0.5f;
}
