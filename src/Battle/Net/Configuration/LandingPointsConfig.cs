using Zeph.Models.Land;

namespace Zeph.Net;

/// <summary>The ids of one map's landing zones and of their points, which is all that a room needs to know of them.</summary>
public sealed record LandingPointsConfig(IReadOnlyList<LandingZoneConfig> LandingZones)
{
    /// <summary>Made from the map's own file, as the zones of its scene are, so that the two cannot differ.</summary>
    public static LandingPointsConfig Of(string mapId)
    {
        int zones = Resources.Load<MapLayout>($"{MapLayout.Folder}/{mapId}")?.LandingZones.Count ?? 0;
        byte[] points = [.. Enumerable.Range(0, LandingZone.Points).Select(point => (byte)point)];
        return new LandingPointsConfig([.. Enumerable.Range(0, zones).Select(zone => new LandingZoneConfig((byte)zone, points))]);
    }
}

public sealed record LandingZoneConfig(byte LandingZoneId, IReadOnlyList<byte> LandingPoints);
