using Quill.EcsView;
using Quill.Protocol;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Items.Records;

namespace Zeph.Tests.Prefabs;

public sealed class PrefabTests : IDisposable
{
    const string Tarrick = PrefabPaths.Ships + "pawn_ship_destroyer_tarrick";

    readonly BakedWorld _Baked = new();

    World World => _Baked.World;

    static ItemCatalogue Catalogue => ItemCatalogue.Shipped;

    public void Dispose() => _Baked.Dispose();

    [Fact]
    public void Every_pawn_has_what_spawning_writes_to() => Assert.All(Catalogue.All<PawnItem>(), item =>
    {
        var pawn = _Baked[PrefabPaths.Ships + item.MainItemId];
        AssertCarries(pawn, typeof(GameEntityId), typeof(TeamData), typeof(ItemIdData), typeof(PawnTypeData), typeof(HealthData),
            typeof(DetectionData), typeof(FocusData), typeof(RicochetChanceData), typeof(OwnerData), typeof(InputDamage), typeof(MoveData),
            typeof(BodyData), typeof(AimRailData), typeof(HitableTag), typeof(CollisionTag), typeof(ActiveStatusEffectData));
        var (tag, category) = item.Stats.PawnType switch
        {
            PawnType.Ship => (typeof(MainPawnTag), PhysicsCategoryConfig.Ship),
            PawnType.Satellite => (typeof(SatelliteTag), PhysicsCategoryConfig.Ship),
            PawnType.Airplane => (typeof(AirplaneMovementData), PhysicsCategoryConfig.Airplane),
            PawnType.Helicopter => (typeof(HelicopterMovementData), PhysicsCategoryConfig.Helicopter),
            _ => (typeof(LandingVehicleMovementData), PhysicsCategoryConfig.LandingVehicle),
        };
        AssertCarries(pawn, tag);
        Assert.Equal(category, World.Get<BodyCollider>(pawn).Filter.BelongsTo);
        Assert.Equal(ViewIds.Of(item.MainItemId), World.Get<View>(pawn).ViewId);

        int sockets = item is ShipItem ship ? ship.AllSockets().Count() : ((UnitItem)item).Slots.Sum(slot => slot.SocketCount);
        Assert.InRange(World.Get<SpawnSocketItemData>(pawn).SocketPositions.Length, Math.Max(1, sockets), sockets + 1);
    });

    [Fact]
    public void Every_ship_is_carried_at_its_waterline_by_a_ring_on_its_hull() => Assert.All(Catalogue.All<ShipItem>(), item =>
    {
        var ship = World.Instantiate(_Baked[PrefabPaths.Ships + item.Id]);
        var sensors = World.Buffer<BuoyancySensorElement>(ship).Select(element => World.Get<BuoyancySensor>(element.Entity)).ToList();
        var places = sensors.ConvertAll(sensor => sensor.LocalPosition);

        Assert.All(sensors, sensor => Assert.Equal(ship, sensor.BuoyantBody));
        Assert.InRange(sensors.Count, 12, 48);
        Assert.Equal(places.Max(place => place.Z), places[0].Z);
        Assert.InRange(places[0].Z / item.Model.Length, 0.4f, 0.501f);
        Assert.InRange(places.Max(place => place.X) / item.Model.Beam, 0.35f, 0.5f);
        Assert.Equal(0, places.Sum(place => place.X), 0.05);

        float lift = sensors.Average(sensor => sensor.Height / 2 - sensor.LocalPosition.Y) * World.Get<BuoyantBody>(ship).Volume * 100;
        Assert.Equal(World.Get<BodyData>(ship).Mass, lift, 0.01);
        Assert.Equal(item.Model.Length, World.Get<BodyCollider>(ship).Shape.Bounds.Size.Z, 0.1);
        Assert.Equal(item.Handling.MaxVelocity, World.EngineOf(ship).MaxVelocity);
    });

    [Fact]
    public void Each_class_of_ship_has_its_own_gear()
    {
        var submarine = _Baked[PrefabPaths.Ships + "pawn_ship_submarine_undrelle"];
        var dive = World.Get<ShipDiveData>(submarine);
        Assert.Equal((9.2f, 5, true), (dive.OriginMass, dive.Timer.StartTime, dive.Timer.Completed));
        Assert.Equal(100, World.Get<OxygenData>(submarine).CurrentOxygen);

        var wingShip = _Baked[PrefabPaths.Ships + "pawn_ship_wingship_alcyrane"];
        Assert.Equal(25f / 14, World.Get<GlideBuoyancyData>(wingShip).MinSpeed);
        Assert.Equal((false, true), (World.Has<DefaultBuoyancy>(wingShip), World.Has<DefaultBuoyancy>(submarine)));

        var carrier = _Baked[PrefabPaths.Ships + "pawn_ship_carrier_aurevanne"];
        var runways = World.Buffer<RunwayElement>(carrier).Select(runway => (runway.RunwayEntity, runway.Index));
        Assert.Equal(runways, World.Buffer<PreferredRunwayElement>(carrier).Select(preferred => (preferred.Value, preferred.SocketIndex)));
        Assert.Equal(15, World.Get<RunwayData>(runways.First().RunwayEntity).Length, 0.1);

        var landingShip = _Baked[PrefabPaths.Ships + "pawn_ship_landing_farrowmar"];
        var sector = World.Get<StraightLandingSectorData>(landingShip);
        Assert.Equal((110, -110), (sector.StartAngle, sector.FinishAngle));
        Assert.True(World.PositionOf(World.Buffer<LandingStep>(landingShip)[^1].StepEntity).Z < -23f / 2);
    }

    [Fact]
    public void Sockets_keep_their_order_their_arcs_and_their_sectors()
    {
        var layout = World.Get<SpawnSocketItemData>(_Baked[Tarrick]);
        var portTubes = World.Buffer<SocketOverrideElement>(_Baked[Tarrick])[4].Entity;

        Assert.Equal([290, 290, 360, -1, -1, 300], layout.SocketRotationRanges[..6]);
        Assert.All(layout.SocketRotationRanges[6..], abilityWithoutArc => Assert.Equal(-1, abilityWithoutArc));
        Assert.Equal(-1, layout.SocketRotations[1].Forward().Z, 1e-4);
        Assert.True(layout.SocketPositions[4].X < 0);
        Assert.Equal(new SectorRestrictionData { ActiveSectorId = 1, WeaponInSector = 1 }, World.Get<SectorRestrictionData>(portTubes));
        Assert.Equal(-135, World.Buffer<SectorData>(_Baked[Tarrick])[1].StartAngle);
    }

    [Fact]
    public void Every_weapon_can_be_spawned_and_fired() => Assert.All(Catalogue.All<WeaponItem>(), item =>
    {
        var weapon = _Baked[PrefabPaths.Weapons + item.Id];
        AssertCarries(weapon, typeof(SpriteData), typeof(RechargingData), typeof(WeaponRangeData), typeof(WeaponMagasinData),
            typeof(VisibilityShotFeeData), typeof(StatusEffectSourceData), typeof(AmmoDetonationSourceData), typeof(ScaleViewData),
            typeof(FocusingData), typeof(CrosshairTypeData), typeof(WeaponCameraData), typeof(View));
        Assert.Equal(item.Model.Barrels, World.Buffer<ShootPivotElement>(weapon).Count);
        Assert.Equal(World.Has<TurretTag>(weapon), World.Has<RotationData>(weapon));
        Assert.Equal(item.Mechanism.Hidden, World.Has<HiddenWeaponTag>(weapon));
        if (item.Mechanism.Type == WeaponKind.KamikazeLauncher)
        {
            Assert.Equal(item.Stats.ProjectileDamage, World.Get<DamageData>(weapon).Damage);
            return;
        }

        var (tag, shot, projectile) = item.Mechanism.Type switch
        {
            WeaponKind.Turret => (typeof(TurretDispersionData), typeof(TurretShootData), typeof(CannonProjectileTag)),
            WeaponKind.Machinegun => (typeof(MachinegunTag), typeof(TurretShootData), typeof(CannonProjectileTag)),
            WeaponKind.Flamethrower => (typeof(FlamethrowerTag), typeof(TurretShootData), typeof(CannonProjectileTag)),
            WeaponKind.Mortar => (typeof(MortarTag), typeof(TurretShootData), typeof(MortarProjectileTag)),
            WeaponKind.RocketLauncher => (typeof(RocketLaunchData), typeof(RocketShootData), typeof(RocketProjectileTag)),
            WeaponKind.TorpedoLauncher => (typeof(TorpedoLauncherTag), typeof(RocketShootData), typeof(TorpedoProjectileTag)),
            WeaponKind.UnguidedTorpedoLauncher => (typeof(ShootSectorData), typeof(UnguidedTorpedoShootData), typeof(BlockMinRangeData)),
            WeaponKind.NavalMine => (typeof(NavalMineTag), typeof(NavalMineShootData), typeof(NavalMineProjectileTag)),
            _ => (typeof(AirbombTag), typeof(AirbombShootData), typeof(AirbombInitialData)),
        };
        AssertCarries(weapon, tag);
        AssertCarries(World.Get<ShootDataPrefabData>(weapon).Prefab, shot);
        AssertCarries(World.Get<FiredProjectileData>(weapon).ProjectileEntity, projectile, typeof(SimulationResultData));
    });

    [Fact]
    public void Projectiles_start_as_their_kind_demands()
    {
        var mine = _Baked[PrefabPaths.Projectiles + "mine_hunting"];
        Assert.Equal((true, false), (World.IsEnabled<SearchTargetNavalMineTag>(mine), World.IsEnabled<NavalMineActivatedTag>(mine)));
        Assert.Equal((true, false), (World.Has<DetectableTag>(mine), World.Has<HealthData>(mine)));

        var rocket = _Baked[PrefabPaths.Projectiles + "rocket_ship"];
        var flight = World.Get<ProjectileTrajectoryCurveData>(rocket);
        Assert.Equal((new Vector2(0, 0.3f), new Vector2(50, 300)), (flight.SpeedCurve.CubicCurve(0), flight.InitialMagnitudeCorridor));
        const uint struck = PhysicsCategoryConfig.GroundAndShipsCast | PhysicsCategoryConfig.LandingVehicle;
        Assert.Equal(struck, World.Get<PhysicsCollisionData>(rocket).CollidesWith);
        Assert.Equal((0, ViewIds.Of("rocket_ship")), (World.Get<View>(rocket).ViewId, World.Get<ManualView>(rocket).ViewId));
        AssertCarries(rocket, typeof(HealthData), typeof(BodyCollider), typeof(AimRailData));

        var torpedo = World.Get<ProjectileTrajectoryCurveData>(_Baked[PrefabPaths.Projectiles + "torpedo_guided"]);
        Assert.Equal((-0.1f, Vector2.Zero), (torpedo.HeightCorridor.Y, torpedo.InitialMagnitudeCorridor));
    }

    [Fact]
    public void Everything_else_that_the_game_asks_for_is_there()
    {
        foreach (var unit in Catalogue.All<UnitItem>())
        {
            foreach (var socket in SpawnUtils.LauncherSockets(unit.Stats.PawnType))
            {
                var launcher = _Baked[PrefabPaths.Weapons + SpawnUtils.GetSpecifiedItemName(unit.MainItemId, socket)];
                AssertCarries(launcher, typeof(PawnLauncher), typeof(LaunchedVehicleData), typeof(CrosshairTypeData));
                Assert.Equal(socket == EquippedSocketType.HelicopterLanding, World.Has<HelicopterLandingTag>(launcher));
                AssertCarries(_Baked[PrefabPaths.SocketGroup(socket)], typeof(VehicleSocketGroup), typeof(SocketItemElementData));
            }
        }

        foreach (var ability in Catalogue.All<AbilityItem>())
            AssertCarries(World.Get<AbilityPrefabData>(_Baked[PrefabPaths.Others + ability.MainItemId]).UsePrefab, typeof(AbilityUseData));
        foreach (var type in new[] { StatusEffectType.Fire, StatusEffectType.Sink, StatusEffectType.Mark })
            AssertCarries(_Baked[PrefabPaths.StatusEffect(type)], typeof(BaseStatusEffectData));
        foreach (string group in new[] { PrefabPaths.Squadron, PrefabPaths.LandingGroup, PrefabPaths.SatelliteGroup })
            AssertCarries(_Baked[group], typeof(SquadronTag), typeof(GameEntityId), typeof(OwnerData));
        AssertCarries(_Baked["Assets/Prefabs/Others/WeaponSocketGroup"], typeof(WeaponSocketGroup), typeof(TargetData));
        AssertCarries(_Baked["Assets/Prefabs/Others/ShootIntention"], typeof(ShootIntentionData), typeof(SpawnProjectileTag));
        AssertCarries(_Baked["Assets/Prefabs/Others/StartShipCameraTarget"], typeof(StartShipCameraTargetData));
    }

    [Fact]
    public void No_two_templates_share_a_view_id()
    {
        var names = Templates.In(PrefabPaths.Root).Select(template => template.Name).ToList();

        Assert.Equal(names.Count, names.Select(ViewIds.Of).Distinct().Count());
    }

    [Fact]
    public void A_copy_of_a_template_has_its_own_parts_and_stays_out_of_the_world()
    {
        var copy = _Baked.Loader.LoadEntityPrefab(Tarrick, getCopy: true);
        World.EngineOf(copy).MaxVelocity = 99;

        Assert.Equal(3.4f, World.EngineOf(_Baked[Tarrick]).MaxVelocity);
        Assert.False(World.Any<ShipTag>() || World.Any<Engine>());
    }

    [Fact]
    public void A_miss_is_logged_and_gives_the_null_entity()
    {
        using var log = new StrictLog();
        var database = World.First<ResourceDatabase>();
        World.Remove<ResourceDatabase>(database);
        Assert.True(_Baked.Loader.LoadEntityPrefab(Tarrick).IsNull);
        World.Add<ResourceDatabase>(database);
        Assert.True(_Baked.Loader.LoadEntityPrefab("nothing").IsNull);

        Assert.Equal(["dont have resource database. load:" + Tarrick, "dont have resource: nothing"], log.Errors);
    }

    [Fact]
    public void A_deferred_database_is_baked_when_a_template_is_first_asked_for()
    {
        using var world = new World();
        ResourceDatabaseAuthoring.CreateDeferred(world);
        var (container, loader) = (new VantorDI.Container(), new EntityResourceLoader());
        container.RegisterInstance(world);
        container.Inject(loader);

        Assert.Equal(World.TypesOf(_Baked[Tarrick]).ToHashSet(), world.TypesOf(loader.LoadEntityPrefab(Tarrick)).ToHashSet());
    }

    void AssertCarries(Entity entity, params Type[] types) => Assert.Empty(types.Except(World.TypesOf(entity)));
}
