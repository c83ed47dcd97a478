namespace Zeph.Online.Rooms;

/// <summary>
/// The directions for the one-byte code. The table is stored, never computed by a client, because the last bit of a sine can change a ring.
/// </summary>
[ContentKind]
public sealed class SphereDistributionConfig : DataAsset
{
    public const string Path = "Config/SphereDistributionConfig";

    /// <summary>Rings between the poles.</summary>
    public int N { get; init; }

    /// <summary>Points on the equator.</summary>
    public int K { get; init; }

    /// <summary>From the south pole to the north pole.</summary>
    public IReadOnlyList<SphereDistributionLayer> DistributionLayers { get; init; } = [];

    public IReadOnlyList<Vector3> GlobalPointArray { get; init; } = [];

    public override void OnLoaded()
    {
        var total = 0;
        foreach (var layer in DistributionLayers)
        {
            if (layer.StartIndex != total || layer.PointsCount < 1)
                throw new PlainException($"the layer that starts at {layer.StartIndex} must start at {total} and have a point");
            total += layer.PointsCount;
        }

        if (DistributionLayers.Count != N + 2 || total != GlobalPointArray.Count || total > 256)
            throw new PlainException($"there must be {N + 2} layers that share out all points, and at most 256 points");
    }
}

public sealed record SphereDistributionLayer(int PointsCount, int StartIndex);
