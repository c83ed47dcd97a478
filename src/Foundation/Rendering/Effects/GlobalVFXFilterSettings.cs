namespace Zeph.Rendering.Effects;

/// <summary>How far from the camera effects are still played.</summary>
[ContentKind]
public sealed class GlobalVFXFilterSettings : DataAsset, IVFXFilterView
{
    /// <summary>Metres, at a field of view of 60 degrees.</summary>
    public required float Distance { get; init; }

    public IVFXFilter GetFilter() => new DistanceVFXFilter(Distance);
}
