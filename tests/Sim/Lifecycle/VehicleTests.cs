/*
 * Checks what happens to aircraft, drones, landing craft and escorts from their spawn to their
 * end. Each test calls Launch, which builds the world with the configs from Configure, spawns a
 * carrier and an enemy, runs the test's own preparation and then spawns three vehicles. After that
 * the test changes components or reports health, steps the battle and reads queues, signals and
 * sent messages. The fields are filled by Launch, so nothing may use them earlier. The preparation
 * callback is the place for whatever must exist before the vehicles do, and there _Members is
 * still empty.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using Quill.Referee.Pawns;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Items.Records;
using Zeph.Lifecycle.Spawning;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Tests.Lifecycle;

/// <summary>A local ship with one squadron of three, and an enemy ship 100 m to starboard.</summary>
public sealed class VehicleTests : IDisposable
{
    /// <summary>
    /// The squadron has 0 where its members have their number from 1 to 3, so the four ids stay
    /// apart. The launcher in the ship's socket is given the squadron's id too.
    /// </summary>
    static readonly uint _Squadron = GameEntityIdExtension.GenerateGameEntityId(0, 1, 0, 0, 0);
    static readonly List<uint> _Ids =
        [.. new byte[] { 1, 2, 3 }.Select(number => GameEntityIdExtension.GenerateGameEntityId(0, 1, number, 0, 0))];

    /// <summary>
    /// Launch assigns it, and Dispose relies on that, so a test has to call Launch even if it needs
    /// no vehicles.
    /// </summary>
    BattleWorld _Battle = null!;
    Entity _Ship, _Enemy;
    /// <summary>
    /// In the order of _Ids, which is the reverse of the order in which they were spawned.
    /// </summary>
    List<Entity> _Members = [];

    World World => _Battle.World;

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void Airplanes_queue_in_the_order_of_their_ids_and_go_down_with_their_carrier()
    {
        Launch("pawn_fighter_varrin_1", before: () => World.Enable<LaunchedPawnTag>(_Battle.ItemsOf(_Ship).Single()));
        var squadron = World.Each<SquadronTag>().ToList().Single();
        var launcher = _Battle.ItemsOf(_Ship).Single();
        Assert.Equal(_Ship, World.OwnerOf(squadron));
        Assert.Equal(3, World.Get<WeaponMagasinData>(launcher).MagasinSize);
        Assert.Equal(3, World.Buffer<LaunchedVehicleData>(launcher).Count);
        var runway = World.Get<PreferredRunway>(launcher).RunwayEntity;
        // Launch spawns the planes as 3, 2, 1, so a queue of 1, 2, 3 shows that it is sorted by id
        // and not by arrival.
        Assert.Equal(_Members, World.Buffer<TakeOffQueueElement>(runway).Select(entry => entry.Entity));
        Assert.DoesNotContain(_Members, plane => World.IsEnabled<CollisionTag>(plane) || World.Has<NeedInitialize>(plane));

        _Battle.Report(_Battle.IdOf(_Ship), 0);
        _Battle.Step(2);
        // Reporting the carrier at zero health must send one message for each plane, in the order
        // of the ids.
        Assert.Equal(_Ids, _Battle.Sent.Cast<RammingDamageData>().Select(message => message.VictimId));

        _Battle.Report(_Ids[1], 0);
        _Battle.Step(2);
        // Unlike the runway's queue, this list keeps the order of the spawn: 3, 2, 1 without the
        // fallen 2 leaves 3, 1.
        Assert.Equal([_Members[2], _Members[0]], World.Buffer<SquadronParticipantElement>(squadron).Select(entry => entry.Entity));
        Assert.Equal(7, World.Get<LifeTimeData>(_Members[1]).LifeTime, 0.1f);

        // The room takes the others away unharmed.
        World.Add<KilledTag>(_Members[0]);
        World.Add<KilledTag>(_Members[2]);
        _Battle.Step(2);
        // The plane that was shot down still exists for its remaining lifetime, the two that were
        // taken away are gone at once, and the squadron goes with its last participant.
        Assert.Equal([false, true, false, false], _Members.Append(squadron).Select(World.Exists));
    }

    [Fact]
    public void Airplanes_that_rise_vertically_wait_on_the_ship_and_not_on_a_runway()
    {
        Launch("pawn_vtol_corrigane_1", before: () => World.Enable<LaunchedPawnTag>(_Battle.ItemsOf(_Ship).Single()));

        // The flag is part of the comparison, so each plane must be marked as spawned by the ship
        // as well as stand in the queue.
        Assert.Equal(
            _Members.Select(plane => (plane, true)),
            World.Buffer<VerticalTakeOffQueueElement>(_Ship).Select(entry => (entry.Entity, entry.HasSpawnedByShip)));
        Assert.Empty(World.Buffer<RunwayElement>(_Ship).SelectMany(runway => World.Buffer<TakeOffQueueElement>(runway.RunwayEntity)));
    }

    [Fact]
    public void A_ship_that_has_respawned_launches_from_its_own_deck_and_not_from_its_wreck()
    {
        string helicopter = Unit(PawnType.Helicopter);
        // Old and new ship are both given a launcher with the squadron's id, so that id alone does
        // not tell the deck from the wreck. The item id is read from the wreck, which has to
        // outlast the single step.
        Launch(helicopter, before: () =>
        {
            World.Add<KilledTag>(_Ship);
            _Battle.Step();
            _Ship = _Battle.Spawn(World.Get<ItemIdData>(_Ship).ItemId, change: request =>
                request.EquippedSockets = [new(_Squadron, 0, 0, helicopter, 0, null, helicopter, EquippedSocketType.Vehicle)]);
        });

        Assert.Equal(_Ship, World.CarrierOf(_Members[0]));
        Assert.Equal(_Members, World.Buffer<HelicopterTakeOffQueueElement>(_Ship).Select(entry => entry.Entity));
    }

    [Fact]
    public void A_players_list_of_pawns_has_the_latest_spawn_or_death_at_its_end()
    {
        const uint Unborn = 99;
        Launch(Unit(PawnType.Helicopter), before: () =>
        {
            // The other player's list is created first, so taking the first list found would
            // change the wrong one.
            foreach (byte owner in (byte[])[1, 0])
            {
                var player = World.Create(new IdData { ShortPlayerId = owner });
                World.Add<PlayerInfo>(player);
                World.AddBuffer<PlayerPawnElement>(player)
                    .AddRange([.. _Ids.Append(Unborn).Select(id => new PlayerPawnElement { GameId = id })]);
            }
        });
        World.Add<KilledTag>(_Members[1]);
        _Battle.Step();

        var lists = World.Each<PlayerInfo>().ToList().ToDictionary(
            player => (int)World.Get<IdData>(player).ShortPlayerId,
            player => World.Buffer<PlayerPawnElement>(player).Select(pawn => (pawn.GameId, pawn.Spawned, pawn.Destroyed)));
        // An entry moves to the end at its spawn and again at its death. From 1, 2, 3, 99 the
        // spawns of 3, 2 and 1 lead to 99, 3, 2, 1, and the death of 2 to 99, 3, 1, 2. The
        // destroyed one stays marked as spawned.
        Assert.Equal([(Unborn, false, false), (_Ids[2], true, false), (_Ids[0], true, false), (_Ids[1], true, true)], lists[0]);
        Assert.Equal(_Ids.Append(Unborn).Select(id => (id, false, false)), lists[1]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_the_drone_that_the_player_flies_is_announced(bool isFlown)
    {
        Launch("pawn_drone_wespil_1", register: battle => battle.Add(new PlayerIdsService()));
        var announced = _Battle.Listen<LocalPlayerKamikazeSignal>();
        // The attack below is flown by drone 0 in both rows. In the second the player controls
        // drone 1, so no announcement may come, though the target is set and the drone leaves its
        // squadron all the same.
        World.Add<LocalPlayerControlTag>(_Members[isFlown ? 0 : 1]);
        World.Create(new KamikazeIntentionData { KamikazeEntity = _Members[0], TargetEntity = _Enemy });
        _Battle.Step(3);

        Assert.Equal(isFlown ? 1 : 0, announced.Count);
        Assert.Equal(_Enemy, World.Get<TargetData>(_Members[0]).Target);
        Assert.False(World.Has<SquadronMemberTag>(_Members[0]));
    }

    [Fact]
    public void Helicopters_learn_their_altitude_and_ask_once_to_be_taken_away()
    {
        Launch(Unit(PawnType.Helicopter));
        Assert.Equal(_Members, World.Buffer<HelicopterTakeOffQueueElement>(_Ship).Select(entry => entry.Entity));
        Assert.True(World.Has<HelicopterTag>(World.OwnerOf(_Members[0])));
        Assert.Equal(_Battle.Get<HelicoptersSettings>().HelicopterFlyAltitude, World.Get<HelicopterAltitudeData>(_Members[0]).FlyAltitude);

        World.Add<ReadyToDespawn>(_Members[1]);
        // The tag is added once and three steps follow, so a request repeated in every step would
        // break the check for a single message.
        _Battle.Step(3);
        Assert.Equal(_Ids[1], Assert.IsType<DespawnMessage>(Assert.Single(_Battle.Sent)).GameId);
    }

    /// <summary>
    /// A direct craft begins at step 3 of a track with five steps, but at 0 where the track has a
    /// single one. Without direct spawn, a craft that is leaving now begins at 0 and waits in the
    /// queue, and one that had left before is already at step 3.
    /// </summary>
    [Theory]
    [InlineData(true, true, 5, 3)]
    [InlineData(true, true, 1, 0)]
    [InlineData(false, true, 5, 0)]
    [InlineData(false, false, 5, 3)]
    public void Each_landing_craft_gets_its_own_track_and_one_that_had_left_its_ship_before_is_on_it(
        bool direct, bool leavesNow, int steps, int firstStep)
    {
        bool isOnTrack = direct || !leavesNow;
        List<Entity> tracks = [];
        Launch(Unit(PawnType.Landing), EquippedSocketType.StraightLanding, before: () =>
        {
            var point = World.Create(new LandingPointData { LandingZoneId = 1, LandingPointId = 2 });
            World.AddBuffer<LandedVehicleElement>(point);
            World.AddBuffer<LandingQueueElement>(_Ship);
            World.Enable<LaunchedPawnTag>(_Battle.ItemsOf(_Ship).Single(), leavesNow);
            tracks.AddRange(_Ids.Select(_ => World.Create()));
            foreach (var track in tracks)
            {
                World.AddBuffer<LandingPointTrackStep>(track).AddRange(new LandingPointTrackStep[steps]);
                // Tracks are added in the order of the ids while the craft spawn in reverse, so
                // matching pairs show that a craft's place in its squadron decides and not its
                // arrival.
                World.AddBuffer<LandingPointTrack>(point).Add(new() { Track = track });
            }
            // The snapshot has to arrive before the craft spawn, which is why it belongs to the
            // preparation.
            _Battle.Get<LandingSpawnService>().ReceiveSnapshotDataUpdate(
                [new() { SquadronId = _Squadron, LandingZoneId = 1, LandingPointId = 2, DirectLandingSpawn = direct }], 0);
        });

        Assert.Equal(tracks, _Members.Select(craft => World.Get<LandingPointTrackData>(craft).Track));
        Assert.Equal(firstStep, World.Get<LandingPointTrackData>(_Members[2]).CurrentStep);
        Assert.Equal(isOnTrack, World.IsEnabled<LandingPointTrackData>(_Members[2]));
        Assert.Equal(isOnTrack ? 0 : 3, World.Buffer<LandingQueueElement>(_Ship).Count);
    }

    [Fact]
    public void Escorts_take_the_zones_in_turn_and_follow_one_of_their_own_when_the_ship_is_gone()
    {
        Launch(Unit(PawnType.Satellite), socket: null);
        var zones = _Members.ConvertAll(escort => World.Get<SatelliteZoneData>(escort).MinAngleDeg);
        // Two zones for three escorts: the third starts over with the zone of the first.
        Assert.True(zones[0] == zones[2] && zones[0] != zones[1]);
        Assert.All(_Members, escort => Assert.Equal(_Ship, World.Get<SatelliteSourceData>(escort).DataSourceEntity));

        foreach (var escort in _Members)
            World.Buffer<AIBuffElementData>(escort).Add(new() { Id = new StatModificationId(5) });
        World.Add<ControlTag>(_Members[1]);
        World.Add<LocalPlayerControlTag>(_Members[1]);
        // A camera target is no reason to be followed; the tag is here to show that the escort
        // under the player's control still wins.
        World.Add<DesiredCameraTargetTag>(_Members[2]);
        World.Add<KilledTag>(_Ship);
        _Battle.Step();
        // The escort that the player controls loses its AI buff, while the others keep theirs.
        Assert.Equal([1, 0, 1], _Members.Select(escort => World.Buffer<AIBuffElementData>(escort).Count));
        Assert.All(_Members, escort => Assert.Equal(_Members[1], World.Get<SatelliteSourceData>(escort).DataSourceEntity));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, 3)]
    [InlineData(false, 2)]
    public void A_drone_that_reaches_a_ship_damages_it_once_at_any_frame_rate_and_warns_her_player(bool isLocal, int fixedSteps)
    {
        Launch("pawn_drone_wespil_1");
        var (drone, deaths) = (_Members[0], _Battle.Listen<DeadSignal>());
        if (!isLocal)
            World.Remove<LocalTag>(drone);
        World.Add<LocalTag>(_Enemy);
        // The clock must not stand at zero, because the alert's timestamp is checked for being
        // different from zero.
        _Battle.Now = 500;
        // An intention without a drone must be cleared away like the real one and must not keep it
        // from being carried out.
        World.Create(new KamikazeIntentionData { KamikazeEntity = default });
        World.Create(new KamikazeIntentionData { KamikazeEntity = drone, TargetEntity = _Enemy, Damage = 300 });
        // Without gravity and speed the drone stays where it is placed, on top of the enemy.
        World.Get<BodyData>(drone).GravityFactor = 0;
        World.Add(drone, new BodyVelocity());
        World.Place(drone, new TransformData(World.Get<TransformData>(_Enemy).Position));
        _Battle.Step(12, fixedSteps);

        uint enemyId = _Battle.IdOf(_Enemy);
        // A local drone takes its 300 from the 1000 once, however many steps the contact lasts.
        // Another player's drone changes no health here, but the warning still appears.
        Assert.Equal(isLocal ? 700 : 1000, _Battle.Health(_Enemy).RawHealth);
        Assert.NotEqual(0, World.Get<ProjectileDangerAlertData>(_Enemy).LastDamageTimestamp);
        Assert.Equal(isLocal ? 1 : 0, _Battle.Sent.OfType<SuccessfulKamikazeMessage>().Count());
        var reports = _Battle.Sent.OfType<RammingDamageData>().Select(message => (message.VictimId, message.RammerId));
        (uint, uint) itself = (_Ids[0], _Ids[0]);
        // The local drone reports the enemy and then itself, the other one itself alone.
        Assert.Equal(isLocal ? [(enemyId, _Ids[0]), itself] : [itself], reports);
        Assert.Equal(drone, Assert.Single(deaths).Entity);
        Assert.False(World.Any<KamikazeIntentionData>());
    }

    [Fact]
    public void An_aircraft_passes_through_its_own_ship_and_its_wreck_ends_in_the_sea()
    {
        Launch(Unit(PawnType.Helicopter));
        var (helicopter, splashes) = (_Members[0], _Battle.Listen<CollisionDeadPawnSignal>());
        World.Enable<CollisionTag>(helicopter);
        World.Place(helicopter, new TransformData(World.Get<TransformData>(_Ship).Position));
        _Battle.Step();
        // Proves that the two bodies did touch. Without this, the empty list of messages below
        // could simply mean that they missed each other.
        Assert.NotEmpty(World.Bodies.Contacts.ToArray());
        _Battle.Report(_Ids[0], 0);
        _Battle.Step(2);
        Assert.Empty(_Battle.Sent);

        World.Create(new CollisionEventData { EntityA = helicopter, PhysicsCategoryEntityB = PhysicsCategoryConfig.Ocean });
        _Battle.Step(18);
        Assert.False(World.Exists(helicopter));
        Assert.Contains(new(helicopter, PhysicsCategoryConfig.Ocean), splashes);
    }

    /// <summary>
    /// First throws when the catalogue has no unit of the type, so the test fails here and not
    /// later on an empty id.
    /// </summary>
    static string Unit(PawnType type) => ItemCatalogue.Shipped.All<UnitItem>().First(unit => unit.Stats.PawnType == type).Id;

    void Launch(
        string itemId, EquippedSocketType? socket = EquippedSocketType.Vehicle, Action? before = null,
        Action<BattleWorld>? register = null)
    {
        _Battle = new BattleWorld(register: battle =>
        {
            Configure(battle, itemId);
            register?.Invoke(battle);
        });
        // The runway is needed by planes, and the same carrier serves the other vehicles.
        var carrier = ItemCatalogue.Shipped.All<ShipItem>()
            .First(ship => ship.Runways > 0 && ship.Slots[0].DefaultItem!.Contains("fighter"));
        // A null socket type leaves the ship without a launcher, as the escorts need it.
        _Ship = _Battle.Spawn(carrier.Id, change: request =>
            request.EquippedSockets = socket is { } type ? [new(_Squadron, 0, 0, itemId, 0, null, itemId, type)] : []);
        _Enemy = _Battle.Spawn(player: 1);
        before?.Invoke();

        // Spawned last to first, so that tests can tell an order by id from an order by arrival.
        // The place follows the index: vehicle 3 comes first at 90, then 2 at 70 and 1 at 50.
        foreach (var (index, id) in _Ids.Index().Reverse())
        {
            _Battle.Report(id, 1000);
            var ahead = new Vector3(0, 0, 50 + 20 * index);
            World.Create(new SpawnIntention { ItemId = itemId, GameId = id, IsLocalPlayer = true, SpawnPosition = ahead });
        }
        _Battle.Step(2);
        _Members = _Ids.ConvertAll(World.Find<GameEntityId>);
    }

    static void Configure(BattleWorld battle, string itemId)
    {
        var type = ItemCatalogue.Shipped.Get<UnitItem>(itemId).Stats.PawnType;
        uint[] ships = [DefaultLoadout.ShipId(0), DefaultLoadout.ShipId(1)];
        // Player ids are the positions written as text, "0" and "1", so the lookup in Pawns gives
        // back the same number as the ship's owner.
        battle.Add(
            new PlayerConfigs { Players = [.. ships.Select((ship, index) => new BasePlayerInfo { Id = $"{index}", Ships = [ship] })] });
        battle.Add(new ShipConfigs { Ships = [.. ships.Select(ship => new BaseShipInfo { GameId = ship, ShipSockets = [] })] });
        battle.Add(new VehicleConfigs { Vehicles = _Ids.ConvertAll(id => new BaseVehicleInfo { GameId = id, PawnType = type }) });
        battle.Add(
            new SquadronConfig { Squadrons = [new() { GameId = _Squadron, LauncherGameId = _Squadron, SquadronParticipants = _Ids }] });

        // The squadron service is loaded and initialized after the configs are in place, and is
        // registered under its interface before Pawns is loaded.
        var squadrons = battle.Load(new ServerSquadronInfoService());
        squadrons.Initialize();
        battle.Add<ISquadronInfoService>(squadrons);
        battle.Add<IPawnService>(battle.Load(new Pawns()));
    }

    sealed class Pawns : PawnService, Quill.Services.ILoadableService
    {
        public void Load() => BuildRegistry();

        protected override byte GetShortPlayerId(string playerId) => (byte)PlayerConfigs.Players.FindIndex(player => player.Id == playerId);
    }
}
