/*
 * Puts aircraft, landing craft and satellites into squadron entities. The first pawn with a given
 * squadron id creates the squadron, and later ones join it. Ownership then runs from pawn to
 * squadron to ship, and the launcher, if there is one, also lists the pawn. HandleSquadron reads
 * PawnTypeData, so InitializeData has to come first.
 */
using Quill.Protocol;
using Quill.Referee.Pawns;

namespace Zeph.Lifecycle.Spawning;

public sealed partial class SpawnSystem
{
    static readonly Query _Squadrons = Query.All<GameEntityId, SquadronTag>();

    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;

    static bool IsSquarondable(PawnType type) => HasPawnLauncher(type) || type == PawnType.Satellite;

    static bool HasPawnLauncher(PawnType type) => type is PawnType.Helicopter or PawnType.Airplane or PawnType.Landing;

    void HandleSquadron(Entity pawn, SpawnIntention request, bool isLocal, List<Entity> made)
    {
        var type = World.Get<PawnTypeData>(pawn).PawnType;
        if (_SquadronInfoService is null || !IsSquarondable(type))
        {
            // A pawn outside any squadron has no owner, so the component is switched off and does
            // not point at nothing.
            World.Disable<OwnerData>(pawn);
            return;
        }

        uint squadronId = _SquadronInfoService.GetSquadronGameId(request.GameId);
        uint launcherId = _SquadronInfoService.GetSquadronLauncherGameId(request.GameId);
        // Satellites have no launcher, so ShipOf falls back to the player's main pawn for them.
        var launcher = HasPawnLauncher(type) ? World.LauncherOf(launcherId) : Entity.Null;

        // Looked up for each pawn, so the second member of a squadron finds the entity that the
        // first one made.
        var squadron = World.FindAmong(_Squadrons, squadronId);
        if (squadron.IsNull)
        {
            squadron = SpawnSquadron(type, squadronId, ShipOf(launcher, request.ShortPlayerId), made);
            SetOwnershipTag(squadron, isLocal);
        }

        // Its last member may have died earlier in this very frame.
        World.Remove<RemoveTag>(squadron);
        World.Buffer<SquadronParticipantElement>(squadron).Add(new SquadronParticipantElement { Entity = pawn });
        World.Get<OwnerData>(pawn).Entity = squadron;
        if (World.TryGetBuffer<LaunchedVehicleData>(launcher, out var launched))
            launched.Add(new LaunchedVehicleData { Entity = pawn });
        // Aircraft ignore collisions with the ship that owns their squadron; landing craft and
        // satellites get no such entry.
        if (type is PawnType.Helicopter or PawnType.Airplane)
            World.Buffer<IgnoreCollisionData>(pawn).Add(new IgnoreCollisionData { Entity = World.OwnerOf(squadron) });
    }

    Entity SpawnSquadron(PawnType type, uint squadronId, Entity ship, List<Entity> made)
    {
        string path = type switch
        {
            PawnType.Satellite => PrefabPaths.SatelliteGroup,
            PawnType.Landing => PrefabPaths.LandingGroup,
            _ => PrefabPaths.Squadron,
        };
        var squadron = Instantiate(_EntityResourceLoader.LoadEntityPrefab(path), made);
        if (type == PawnType.Helicopter)
            World.Add<HelicopterTag>(squadron);
        World.Get<GameEntityId>(squadron).Id = squadronId;
        // Set before HandleSquadron asks for the squadron's owner to fill the collision list.
        World.Get<OwnerData>(squadron).Entity = ship;
        World.AddBuffer<SquadronParticipantElement>(squadron);
        return squadron;
    }

    /// <summary>Escorts and all pawns in port have no launcher: they belong to their player's ship.</summary>
    Entity ShipOf(Entity launcher, byte shortPlayerId)
    {
        if (launcher.IsNull)
            return World.MainPawnOf(shortPlayerId);

        var carrier = World.CarrierOf(launcher);
        // A launcher may sit on a helicopter that is itself carried. For launcher, helicopter,
        // ship, the first step gives the helicopter and the second the ship.
        return World.Has<HelicopterTag>(carrier) ? World.CarrierOf(carrier) : carrier;
    }
}
