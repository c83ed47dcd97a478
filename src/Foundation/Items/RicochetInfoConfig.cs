namespace Zeph.Items;

/// <summary>How a shell continues after a ricochet. The factors are the shares of its speed that it loses.</summary>
[ContentKind]
public sealed class RicochetInfoConfig : DataAsset
{
    /// <summary>How many degrees a ricochet may deviate from the mirrored direction.</summary>
    public float MaxAngleDeviation = 10;

    public float MaxAngleDecelerationFactor = 0.1f;
    public float MinRandomDecelerationFactor;
    public float MaxRandomDecelerationFactor = 0.5f;
}
