namespace Zeph.Air.Landing;

/// <summary>What bots and the player's screen both ask about landings.</summary>
public static class LandingLookup
{
    /// <summary>Whether a weapon group is one that lands, and has troops that could go now.</summary>
    public static bool HasTroopsReady(this World world, Entity group) =>
        world.Has<ActiveLandingZoneData>(group)
        && world.TryGet(world.FirstWeaponOf(group), out WeaponMagasinData magazine) && magazine.CurrentMagasin > 0;

    /// <summary>Whether a weapon group lands troops, itself or by helicopter, and has some on board that it may still have to load.</summary>
    public static bool HasTroopsOnBoard(this World world, Entity group) =>
        (world.Has<ActiveLandingZoneData>(group) || world.Has<LandingMotherShipPawnLauncherGroup>(group))
        && !world.Get<WeaponGroupData>(group).IsEmpty && !world.Has<TroopsOutTag>(world.FirstWeaponOf(group));

    /// <summary>The null entity when the map has no such point.</summary>
    public static Entity PointOf(this World world, byte zoneId, byte pointId)
    {
        foreach (var entity in world.Each<LandingPointData>())
        {
            var point = world.Get<LandingPointData>(entity);
            if (point.LandingZoneId == zoneId && point.LandingPointId == pointId)
                return entity;
        }
        return Entity.Null;
    }

    /// <summary>The null entity when all are held, or there is no such zone.</summary>
    public static Entity FreePointOf(this World world, Entity zone)
    {
        if (!world.TryGetBuffer<LandingPointElement>(zone, out var points))
            return Entity.Null;
        foreach (var point in points)
        {
            if (world.Get<LandingPointData>(point.Entity).SquadronId == 0)
                return point.Entity;
        }
        return Entity.Null;
    }
}
