namespace Zeph.Air.Landing;

/// <summary>A ship's craft may go to the zone whose beach lies in its landing sector; of several the last one counts.</summary>
public sealed class StraightLandingZoneActivationSystem : EntitySystem
{
    static readonly Query _Groups = Query.All<VehicleSocketGroup, StraightLandingTag, OwnerData, ActiveLandingZoneData>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Groups))
        {
            var ship = World.OwnerOf(group);
            if (World.TryGet(ship, out StraightLandingSectorData sector))
                World.Get<ActiveLandingZoneData>(group) = ZoneIn(sector, World.Get<WorldMatrix>(ship));
        }
    }

    ActiveLandingZoneData ZoneIn(in StraightLandingSectorData sector, in WorldMatrix ship)
    {
        var active = new ActiveLandingZoneData { ActiveZoneId = ActiveLandingZoneData.NoZone };
        foreach (var beach in World.Each<StraightLandingZoneData, OwnerData>())
        {
            var waterline = World.Get<WorldMatrix>(World.Get<StraightLandingZoneData>(beach).SpawnPoint);
            if (!sector.Reaches(ship.Position, ship.Forward.Heading(), waterline))
                continue;

            active.ActiveZoneEntity = World.OwnerOf(beach);
            active.ActiveZoneId = World.Get<LandingZoneData>(active.ActiveZoneEntity).LandingZoneId;
        }
        return active;
    }
}

/// <summary>
/// Notes on a ship whether the weapon group that it has selected could land now. It also keeps the ramp open for craft that still drive
/// down it, whatever is selected meanwhile.
/// </summary>
public sealed class StraightLandingInfoSystem : EntitySystem
{
    static readonly Query _Ships = Query.All<StraightLandingSectorData, SocketGroupElementData, LandingQueueElement>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
        {
            bool isPossible = World.Buffer<LandingQueueElement>(ship).Count > 0;
            foreach (var group in World.Buffer<SocketGroupElementData>(ship))
            {
                isPossible |= World.IsEnabled<SelectedSocketGroupTag>(group.Entity)
                    && World.TryGet(group.Entity, out ActiveLandingZoneData zone)
                    && zone.ActiveZoneId != ActiveLandingZoneData.NoZone;
            }
            World.Get<StraightLandingSectorData>(ship).IsLandingPossible = isPossible;
        }
    }
}
