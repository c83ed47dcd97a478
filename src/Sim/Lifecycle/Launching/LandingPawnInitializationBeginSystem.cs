using Quill.Referee.Pawns;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Launching;

/// <summary>Decides whether a new landing craft drives from its ship or is set down at its landing point.</summary>
public sealed class LandingPawnInitializationBeginSystem : EntitySystem
{
    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;
    [Dependency] readonly LandingSpawnService? _LandingSpawnService;

    protected override void OnUpdate()
    {
        foreach (var vehicle in World.Each<LandingVehicleTag, NeedInitialize, GameEntityId>())
        {
            uint id = World.Get<GameEntityId>(vehicle).Id;
            if (_SquadronInfoService?.IsSquadronMember(id) != true
                || _LandingSpawnService?.GetLandingSpawnState(_SquadronInfoService.GetSquadronGameId(id)) is not { } state)
                continue;

            if (state.DirectLandingSpawn || WasUnderWay(vehicle, id))
                World.Add<DirectSpawnTag>(vehicle);
            else
                World.Add<SpawnByMotherShip>(vehicle);
        }
    }

    /// <summary>Whether this client drives the vehicle, but it left its ship under another client or before the player came back.</summary>
    bool WasUnderWay(Entity vehicle, uint id) => World.Has<LocalTag>(vehicle)
        && !World.IsEnabled<LaunchedPawnTag>(World.LauncherOf(_SquadronInfoService!.GetSquadronLauncherGameId(id)));
}
