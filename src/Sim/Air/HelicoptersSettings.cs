namespace Zeph.Air;

/// <summary>What all helicopters share.</summary>
[ContentKind]
public sealed class HelicoptersSettings : DataAsset
{
    /// <summary>Metres above the sea.</summary>
    public float HelicopterFlyAltitude { get; init; } = 6;
}
