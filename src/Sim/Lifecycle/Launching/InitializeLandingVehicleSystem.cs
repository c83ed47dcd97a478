/*
 * Looks up the landing state of the vehicle's squadron and binds the vehicle to that point and to
 * one of its tracks. DirectLandingInitializeSystem reads the track stored here, so it has to run
 * later.
 */
using Quill.Referee.Pawns;
using Zeph.Air.Landing;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Launching;

/// <summary>Gives a new landing craft its landing point and its own track to it, which it does not follow yet.</summary>
public sealed class InitializeLandingVehicleSystem : EntitySystem
{
    static readonly Query _NewVehicles = Query.All<LandingVehicleTag, NeedInitialize, LandingData, GameEntityId>();

    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;
    [Dependency] readonly LandingSpawnService? _LandingSpawnService;

    protected override void OnUpdate()
    {
        foreach (var vehicle in World.Each(_NewVehicles))
        {
            // Both are switched off before the lookup, so that a vehicle for which no landing
            // state is found does not start to drive either.
            World.Disable<LandingPointTrackData>(vehicle);
            World.Disable<LandingDeploymentData>(vehicle);

            uint id = World.Get<GameEntityId>(vehicle).Id;
            // The place in the squadron's list picks the track, so that members do not share one.
            if (_SquadronInfoService?.IsSquadronMember(id) == true
                && _LandingSpawnService?.GetLandingSpawnState(_SquadronInfoService.GetSquadronGameId(id)) is { } state)
                Bind(vehicle, state, slot: _SquadronInfoService.GetSquadronParticipants(state.SquadronId).ToList().IndexOf(id));
        }
    }

    void Bind(Entity vehicle, LandingSpawnState state, int slot)
    {
        var point = World.PointOf(state.LandingZoneId, state.LandingPointId);
        // IndexOf gives -1 for a vehicle that is not listed, which as uint is 4294967295, so one
        // comparison rejects both ends.
        if (!World.TryGetBuffer<LandingPointTrack>(point, out var tracks) || (uint)slot >= tracks.Count)
        {
            Log.Error($"The map has no track {slot} to point {state.LandingPointId} of landing zone {state.LandingZoneId}.");
            return;
        }

        World.Get<LandingData>(vehicle) = new LandingData
        {
            LandingZoneId = state.LandingZoneId,
            LandingPointId = state.LandingPointId,
            LandingPointEntity = point,
        };
        // The point keeps its own list of the vehicles bound to it.
        World.Buffer<LandedVehicleElement>(point).Add(new LandedVehicleElement { Entity = vehicle });
        World.Get<LandingPointTrackData>(vehicle) = new LandingPointTrackData { Track = tracks[slot].Track };
    }
}
