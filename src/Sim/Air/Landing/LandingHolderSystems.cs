/*
 * Copies what LandingZoneService knows about holders into the components that other code reads,
 * first for single points and then for whole zones. Without a service or an answer, the holder
 * recorded last stays in place.
 */
using Zeph.Net.Pawns;

namespace Zeph.Air.Landing;

/// <summary>Records who holds each landing point, and removes dead vehicles from the point's list.</summary>
public sealed class LandingPointUpdateSystem : EntitySystem
{
    [Dependency] readonly LandingZoneService? _LandingZoneService;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<LandingPointData, LandedVehicleElement>())
        {
            ref var point = ref World.Get<LandingPointData>(entity);
            if (_LandingZoneService?.GetPointInfo((byte)point.LandingZoneId, (byte)point.LandingPointId) is not { } holder)
                continue;

            // LandingLookup.FreePointOf reads this id and takes 0 as free, so a point becomes
            // available to others only once this copy has run.
            point.SquadronId = holder.SquadronId;
            point.TeamId = holder.TeamId;
            var vehicles = World.Buffer<LandedVehicleElement>(entity);
            vehicles.RemoveAll(World, static (world, vehicle) => !world.IsLiving(vehicle.Entity));
        }
    }
}

/// <summary>A zone belongs to the team that holds its first point.</summary>
public sealed class LandingZoneUpdateSystem : EntitySystem
{
    [Dependency] readonly LandingZoneService? _LandingZoneService;

    protected override void OnUpdate()
    {
        foreach (var zone in World.Each<LandingZoneData, TeamData>())
        {
            // Point 0 speaks for the zone: if team 1 holds it and team 2 holds points 1 and 2, the
            // zone still goes to team 1.
            if (_LandingZoneService?.GetPointInfo((byte)World.Get<LandingZoneData>(zone).LandingZoneId, landingPointId: 0) is { } holder)
                World.Get<TeamData>(zone).TeamID = holder.TeamId;
        }
    }
}
