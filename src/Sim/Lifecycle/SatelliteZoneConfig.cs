namespace Zeph.Lifecycle;

/// <summary>Where the escorts of a ship keep station: the first in the first zone, and so on round the list.</summary>
[ContentKind]
public sealed class SatelliteZoneConfig : DataAsset
{
    public required IReadOnlyList<SatelliteZone> SatelliteZones { get; init; }

    public override void OnLoaded()
    {
        if (SatelliteZones.Count == 0)
            throw new PlainException("There must be at least one satellite zone.");
    }
}

/// <summary>A piece of a ring around a ship, in metres and in degrees from its bow.</summary>
public sealed record SatelliteZone(float MinRadius, float MaxRadius, float MinAngleDeg, float MaxAngleDeg);

/// <summary>Arithmetic of the zones in which escorts keep station.</summary>
public static class SatelliteUtils
{
    public static SatelliteZoneData GetZoneData(SatelliteZone zone) => new()
    {
        MinRadius = zone.MinRadius,
        MaxRadius = zone.MaxRadius,
        MinAngleDeg = zone.MinAngleDeg,
        MaxAngleDeg = zone.MaxAngleDeg,
        CurrentMinRadius = zone.MinRadius,
        CurrentMaxRadius = zone.MaxRadius,
    };
}
