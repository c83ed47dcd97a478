namespace Zeph.Lifecycle;

/// <summary>Where the escorts of a ship keep station: the first in the first zone, and so on round the list.</summary>
[ContentKind]
public sealed class SatelliteZoneConfig : DataAsset
{
    public required IReadOnlyList<SatelliteZone> SatelliteZones { get; init; }

    /// <summary>Metres from its target between which a flame boat attacks.</summary>
    public required float FireRaiserAttackMinRadius { get; init; }
    public required float FireRaiserAttackMaxRadius { get; init; }

    /// <param name="escort">Counts the escorts of one ship from 0.</param>
    public SatelliteZoneData ZoneOf(int escort) => SatelliteUtils.GetZoneData(SatelliteZones[escort % SatelliteZones.Count]);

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

    public static Vector3 GetZoneCenterPoint(Vector3 source, Vector3 forward, in SatelliteZoneData zone)
    {
        var turn = Rotations.Euler(0, (zone.MinAngleDeg + zone.MaxAngleDeg) / 2, 0);
        return source + turn.Rotate(forward) * (zone.CurrentMinRadius + zone.CurrentMaxRadius) / 2;
    }

    /// <summary>Here the zone's angles are bearings from north. Its bounds are inclusive.</summary>
    public static bool IsInsideZone(Vector3 satellite, Vector3 source, in SatelliteZoneData zone)
    {
        var offset = satellite - source;
        float distance = offset.Length();
        float bearing = Maths.Repeat(offset.Heading(), 360);
        return zone.CurrentMinRadius <= distance && distance <= zone.CurrentMaxRadius
            && zone.MinAngleDeg <= bearing && bearing <= zone.MaxAngleDeg;
    }

    /// <summary>Removes the buffs that an escort's tree gave it for keeping station.</summary>
    public static void RemoveBotBuffs(this World world, Entity satellite)
    {
        var buffs = world.Buffer<AIBuffElementData>(satellite);
        foreach (var buff in buffs)
            world.Create(new RemoveStatModificationIntention { Source = satellite, Target = satellite, StatModificationId = buff.Id });
        buffs.Clear();
    }

    [UnusedByGame]
    public static Vector3 PickRandomPointInZone(Vector3 centre, in SatelliteZoneData zone)
    {
        float radius = SeededRandom.Shared.Range(zone.CurrentMinRadius, zone.CurrentMaxRadius);
        float bearing = SeededRandom.Shared.Range(zone.MinAngleDeg, zone.MaxAngleDeg);
        return centre + Rotations.Euler(0, bearing, 0).Forward() * radius;
    }
}
