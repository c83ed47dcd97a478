namespace Zeph.Net;

/// <summary>The ids of one map's landing zones and of their points, which is all that a room needs to know of them.</summary>
[ContentKind]
public sealed class LandingPointsConfig : DataAsset
{
    /// <summary>Each file there is named after its map. A map without one has no zones.</summary>
    public const string Folder = "Config/GameConfigs/LandingZones";

    public required IReadOnlyList<LandingZoneConfig> LandingZones { get; init; }
}

public sealed record LandingZoneConfig(byte LandingZoneId, IReadOnlyList<byte> LandingPoints);
