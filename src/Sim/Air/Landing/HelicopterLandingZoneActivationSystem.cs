/*
 * Refreshes the landing zone stored on each transport's weapon group from the position of the
 * helicopter that owns it. LandingLookup takes the presence of this component as the sign of a
 * group that lands troops.
 */
namespace Zeph.Air.Landing;

/// <summary>Transport helicopters may land in the zone that their leader is near; of several the last one counts.</summary>
public sealed class HelicopterLandingZoneActivationSystem : EntitySystem
{
    static readonly Query _Groups = Query.All<VehicleSocketGroup, HelicopterLandingTag, OwnerData, ActiveLandingZoneData>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Groups))
        {
            var helicopter = World.OwnerOf(group);
            if (World.Has<SquadronLeaderTag>(helicopter))
                World.Get<ActiveLandingZoneData>(group) = ZoneNear(World.PositionOf(helicopter));
        }
    }

    ActiveLandingZoneData ZoneNear(Vector3 position)
    {
        // Starting from NoZone clears the old zone as soon as the leader is out of range of them
        // all.
        var active = new ActiveLandingZoneData { ActiveZoneId = ActiveLandingZoneData.NoZone };
        foreach (var entity in World.Each<LandingZoneData, WorldMatrix>())
        {
            var zone = World.Get<LandingZoneData>(entity);
            // Height counts and the limit is inclusive: 48 m out and 14 m up is exactly 50 m,
            // which a distance of 50 still accepts.
            if (Vector3.Distance(position, World.PositionOf(entity)) <= zone.HelicopterActivationDistance)
                active = new ActiveLandingZoneData { ActiveZoneId = zone.LandingZoneId, ActiveZoneEntity = entity };
        }
        return active;
    }
}
