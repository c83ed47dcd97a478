/*
 * Builds pawns in fixed steps: instantiate, place, fill from stats, mark ownership, join a
 * squadron, add a network controller, register, and ask for equipment. The later steps read
 * components that InitializeData sets, above all PawnTypeData, so their order matters. Weapons and
 * abilities are not made here but requested through new entities that other systems serve. The
 * SpawnIntention itself stays in the world for MenuSpawnPostProcessSystem, until
 * DestroySpawnIntentionSystem clears it.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Stats;
using Vantor.Bodies;
using Zeph.Items.Stats;
using Zeph.Net.Movement;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Spawning;

/// <summary>Makes a pawn for every <see cref="SpawnIntention"/> and asks for its weapons and abilities.</summary>
public sealed partial class SpawnSystem : SpawningSystem
{
    /// <summary>For pawns that no room has reported, such as those in port.</summary>
    const float UnknownHealth = 10;

    [Dependency] readonly MainPawnService _MainPawnService = null!;
    [Dependency] readonly SatelliteService _SatelliteService = null!;
    [Dependency] readonly SatelliteZoneConfig _SatelliteZoneConfig = null!;
    [Dependency] readonly GameIdCheckerService? _GameIdCheckerService;
    [Dependency] readonly HealthService? _HealthService;
    [Dependency] readonly ShipConfigs? _ShipConfigs;
    [Dependency] readonly VehicleConfigs? _VehicleConfigs;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<SpawnIntention>())
        {
            // The request is not destroyed here. DestroySpawnIntentionSystem must run before the
            // next update of this system, or the same pawn would be made twice.
            var request = World.Get<SpawnIntention>(entity);
            Attempt(request.ItemId, made => Spawn(request, made));
        }
    }

    void Spawn(SpawnIntention request, List<Entity> made)
    {
        // Without a template nothing is made: no registration and no equipment requests follow.
        var template = TemplateOf(PrefabPaths.Ships, request.ItemId);
        if (template.IsNull)
            return;

        bool isLocal = IsControlledByLocal(request.IsLocalPlayer, request.ShortPlayerId);
        var pawn = Instantiate(template, made);
        Place(pawn, request);
        InitializeData(pawn, request);
        SetOwnershipTag(pawn, isLocal);
        HandleSquadron(pawn, request, isLocal, made);
        AddNetworkController(pawn, request.GameId);
        Register(pawn, request);
        // Comes last, so a pawn whose setup throws asks for no weapons or abilities.
        RequestEquipment(pawn, request);
    }

    void Place(Entity pawn, SpawnIntention request)
    {
        World.Place(pawn, new TransformData(request.SpawnPosition, request.SpawnRotation));
        // The view gets the same pose as the simulation, so the pawn is not drawn at the
        // template's pose first.
        World.Get<TransformViewData>(pawn) = new() { Position = request.SpawnPosition, Rotation = request.SpawnRotation };
        // Without the flag no velocity is added here, and Linear is ignored.
        if (request.ApplyStartVelocities)
            World.Add(pawn, new BodyVelocity(request.Linear));
    }

    void InitializeData(Entity pawn, SpawnIntention request)
    {
        // Ships are searched first and vehicles second. The second search also runs when a ship is
        // found but its Buffs are null; if both give null, the stats are built without buffs.
        var buffs = _ShipConfigs?.Ships.Find(ship => ship.GameId == request.GameId)?.Buffs
            ?? _VehicleConfigs?.Vehicles.Find(vehicle => vehicle.GameId == request.GameId)?.Buffs;
        var stats = GetStats(request.ItemId, request.MergeTier, buffs);
        // A missing service, an unknown id and a reported 0 all lead to UnknownHealth, so no pawn
        // starts with a maximum of 0 from a missing report.
        float health = _HealthService?.GetMaxHealth(request.GameId) is { } known and not 0 ? known : UnknownHealth;

        World.Get<GameEntityId>(pawn).Id = request.GameId;
        World.Get<TeamData>(pawn).TeamID = request.TeamId;
        World.Get<ItemIdData>(pawn).ItemId = request.ItemId;
        // HandleSquadron, AddNetworkController and Register all branch on this value.
        World.Get<PawnTypeData>(pawn) = new()
        {
            PawnType = stats.GetStatValue<PawnType>(PawnStatId.PawnType),
            PawnSubtype = stats.GetStatValue<PawnSubtype>(PawnStatId.PawnSubtype),
        };
        // All current values start full. Only MaxHealth is rounded: a health of 1250.6 gives 1251
        // there and 1250.6 in the other three.
        World.Get<HealthData>(pawn) = new()
        {
            RawHealth = health,
            HealthApproved = health,
            PredictedHealth = health,
            MaxHealth = MathF.Round(health),
        };
        World.Get<SelectedWeaponGroupData>(pawn).Id = -1;
        World.Get<DetectionData>(pawn) = DetectionOf(stats);
        World.Get<FocusData>(pawn) = new()
        {
            FocusLayer = stats.GetStatValue<FocusLayerType>(PawnStatId.FocusLayer),
            FocusTargetType = stats.GetStatValue<FocusTargetType>(PawnStatId.FocusTargetType),
        };
        World.Get<RicochetChanceData>(pawn).Chance = stats.GetStatValue<float>(PawnStatId.RicochetChance);
    }

    static DetectionData DetectionOf(StatsController stats)
    {
        float distance = stats.GetStatValue<float>(DetectionStatId.BaseDetectionDistance);
        float farthest = stats.GetStatValue<float>(DetectionStatId.MaxDetectionDistance);
        // The current and buffed distances start equal to the stat values, because nothing has
        // changed them yet for a new pawn.
        return new DetectionData
        {
            CurrentDetectionDistance = distance,
            BaseDetectionDistance = distance,
            BuffedBaseDetectionDistance = distance,
            MaxDetectionDistance = farthest,
            BuffedMaxDetectionDistance = farthest,
            DetectionMult = stats.GetStatValue<float>(DetectionStatId.DetectionMult),
            DetectionCoolingPerSecond = stats.GetStatValue<float>(DetectionStatId.DetectionCoolingPerSecond),
            DetectionTime = stats.GetStatValue<float>(DetectionStatId.DetectionTime),
            GhostTime = stats.GetStatValue<float>(DetectionStatId.GhostTime),
            UnderwaterDistanceMult = stats.GetStatValue<float>(DetectionStatId.UnderwaterDistanceMult),
            UnderwaterDetectionMult = stats.GetStatValue<float>(DetectionStatId.UnderwaterDetectionMult),
        };
    }

    void AddNetworkController(Entity pawn, uint id)
    {
        // Without a network the pawn simply has no controller, and this is not logged as an error.
        if (_Network is null)
            return;

        var kind = World.Get<PawnTypeData>(pawn);
        // Ships are chosen by subtype, the other types by type alone. Satellites use the ship
        // controller. A ship subtype that is not listed gives null, so a new subtype has to be
        // added here.
        NetworkController? controller = (kind.PawnType, kind.PawnSubtype) switch
        {
            (PawnType.Ship, PawnSubtype.Submarine) => _Network.GetSubmarineNetwork(id),
            (PawnType.Ship, PawnSubtype.Destroyer or PawnSubtype.Cruiser or PawnSubtype.Frigate or PawnSubtype.Carrier
                or PawnSubtype.WingShip or PawnSubtype.Hovercraft) => _Network.GetShipNetwork(id),
            (PawnType.Satellite, _) => _Network.GetShipNetwork(id),
            (PawnType.Helicopter, _) => _Network.GetHelicopterNetwork(id),
            (PawnType.Airplane, _) => _Network.GetAirplaneNetwork(id),
            (PawnType.Landing, _) => _Network.GetLandingVehicleNetwork(id),
            _ => null,
        };

        // A missing controller is logged and not thrown, so the pawn is still registered and
        // equipped.
        if (controller is not null)
            World.Add(pawn, controller);
        else if (kind.PawnType == PawnType.Ship)
            Log.Error($"Cant add network controller to ship with subType {kind.PawnSubtype} entity {pawn}");
        else
            Log.Error($"Cant add network controller to {kind.PawnType} entity {pawn}");
    }

    /// <summary>Called last, so that no unfinished pawn is announced.</summary>
    void Register(Entity pawn, SpawnIntention request)
    {
        if (World.Has<MainPawnTag>(pawn))
            _MainPawnService.RegisterMainPawn(pawn);

        if (World.Has<SatelliteTag>(pawn))
        {
            _SatelliteService.RegisterSatellitePawn(pawn, request.GameId);
            // Read after the registration above, so the count includes this satellite. For a
            // player's third one, the count is 3 and earlier is 2, which picks its zone.
            int earlier = _SatelliteService.GetSatelliteCount(request.GameId.GetShortPlayerId()) - 1;
            World.Get<SatelliteZoneData>(pawn) = _SatelliteZoneConfig.ZoneOf(earlier);
        }

        _GameIdCheckerService?.RegisterPawn(request.GameId, World.Get<PawnTypeData>(pawn).PawnSubtype);
        // Marks the player's entry for this pawn as spawned; the rest of the entry is kept.
        World.UpdatePlayerPawn(request.ShortPlayerId, request.GameId, entry => entry with { Spawned = true });
    }

    void RequestEquipment(Entity pawn, SpawnIntention request)
    {
        // The socket list is handed over by reference, so this request and the SpawnIntention
        // share one list.
        World.Create(new SpawnWeaponIntention
        {
            PawnGameId = request.GameId,
            PawnEntity = pawn,
            IsLocalPlayer = request.IsLocalPlayer,
            ShortPlayerId = request.ShortPlayerId,
            EquippedSockets = request.EquippedSockets,
        });
        // Created even when the list is empty. SpawnAbilitiesSystem destroys it when it serves it,
        // and DestroySpawnIntentionSystem removes it where no system does.
        World.Create(new SpawnAbilityIntention
        {
            PawnGameId = request.GameId,
            PawnEntity = pawn,
            IsLocalPlayer = request.IsLocalPlayer,
            ShortPlayerId = request.ShortPlayerId,
            EquippedAbilities = request.EquippedAbilities,
        });
    }
}
