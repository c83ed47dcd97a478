using Quill.Protocol;
using Vantor.Bodies;
using Zeph.Items.Records;
using Zeph.Models.Shapes;

namespace Zeph.Prefabs;

/// <summary>The templates of aircraft, landing vehicles and escorts, one for all tiers, and those of their launchers and groups.</summary>
static class UnitPrefabs
{
    const int FormationPlaces = 7;

    /// <summary>
    /// Metres from one place to the next. A wingman settles up to two metres short of its place, and the widest wings span 4.4.
    /// The wedge is flat, so that the player sees the wingmen beside the leader.
    /// </summary>
    const float FormationSpacing = 6.6f, FormationStagger = 1.2f;

    /// <summary>How much faster a helicopter flies ahead than sideways, and the degrees that it leans at full stick.</summary>
    const float HelicopterForwardBoost = 1.3f, HelicopterPitch = 15, HelicopterBank = 22;

    /// <summary>The share of a turn that a landing vehicle makes in a second.</summary>
    const float VehicleTurnRate = 2.5f;

    /// <summary>An airplane eases into the bounds of its corridor over this distance, instead of bouncing off them.</summary>
    const float CorridorRoundOutMetres = 12;
    const float CorridorForesightSeconds = 0.8f;

    static IEnumerable<UnitItem> FirstTiers => ItemCatalogue.Shipped.All<UnitItem>().Where(unit => unit.Body is not null);

    [TemplateFamily(PrefabPaths.Ships)]
    static IEnumerable<Template> Units() =>
        FirstTiers.Select(unit => PrefabParts.Prefab(PrefabPaths.Ships + unit.MainItemId, root => Fill(root, unit, unit.Body!)));

    [TemplateFamily(PrefabPaths.Weapons)]
    static IEnumerable<Template> Launchers() =>
        from unit in FirstTiers
        from socket in SpawnUtils.LauncherSockets(unit.Stats.PawnType)
        let path = PrefabPaths.Weapons + SpawnUtils.GetSpecifiedItemName(unit.MainItemId, socket)
        select PrefabParts.Prefab(path, root => FillLauncher(root, unit, socket));

    [TemplateFamily(PrefabPaths.Others)]
    static IEnumerable<Template> Groups() =>
    [
        PrefabParts.Prefab(PrefabPaths.Squadron, FillSquadron),
        PrefabParts.Prefab(PrefabPaths.LandingGroup, FillLandingGroup),
        PrefabParts.Prefab<SatelliteSquadronAuthoring>(PrefabPaths.SatelliteGroup),
        PrefabParts.Prefab<VehicleGroupAuthoring>(PrefabPaths.SocketGroup(EquippedSocketType.Vehicle)),
        PrefabParts.Prefab<LandingSocketGroupAuthoring>(PrefabPaths.SocketGroup(EquippedSocketType.StraightLanding)),
        PrefabParts.Prefab<LandingSocketGroupAuthoring>(PrefabPaths.SocketGroup(EquippedSocketType.HelicopterLanding)),
        PrefabParts.Prefab(PrefabPaths.StartShipCameraTarget, root =>
        {
            root.Add<StartShipCameraTargetAuthoring>();
            root.AddView();
        }),
    ];

    static void Fill(SceneObject root, UnitItem unit, UnitBody body)
    {
        root.AddPawn(body.Survival);
        float gunHeight = body switch
        {
            AirplaneBody airplane => FillAirplane(root, airplane),
            HelicopterBody helicopter => FillHelicopter(root, helicopter),
            LandingVehicleBody vehicle => FillLandingVehicle(root, vehicle),
            _ => FillEscort(root, (EscortBody)body),
        };

        List<SceneObject> sockets = [];
        foreach (var slot in unit.Slots)
        {
            for (int index = 0; index < slot.SocketCount; index++)
            {
                float x = (index - (slot.SocketCount - 1) / 2f) * 0.3f * body.Model.Width;
                sockets.Add(root.Marker("Socket", new Vector3(x, gunHeight, 0.2f * body.Model.Length)));
            }
        }

        // The hoist. It is not a slot: the battle's configuration gives it to every unit that carries a landing party.
        if (unit.Stats.PawnSubtype == PawnSubtype.TransportHelicopter)
            sockets.Add(root.Marker("Socket", new Vector3(0, gunHeight / 2, 0)));
        root.Add(new SpawnSocketItemDataAuthoring { Sockets = sockets });
    }

    /// <returns>The height of the unit's weapons, as with the three below.</returns>
    static float FillAirplane(SceneObject root, AirplaneBody body)
    {
        var size = new Vector3(body.Model.Width, 0.2f * body.Model.Length, body.Model.Length);
        // Nothing holds an airplane that waits for its runway, and in flight it has no weight either.
        var rigid = new BodyAuthoring { Mass = body.Mass, GravityFactor = 0, LinearDamping = 0, AngularDamping = 0 };
        AddBox(root, size, centerHeight: 0, PhysicsCategoryConfig.Airplane, rigid);
        root.Add<AirplaneAuthoring>();
        root.Add(new AirplaneMoveAuthoring
        {
            MinForce = body.MinForce,
            MaxForce = body.MaxForce,
            ChangeForceSpeed = body.ChangeForceSpeed,
            CorridorBottom = body.CorridorBottom,
            CorridorTop = body.CorridorTop,
            CorridorMovementPredictionTime = CorridorForesightSeconds,
            CorridorInputPredictionTime = CorridorRoundOutMetres,
            MaxAngularSpeed = body.MaxAngularSpeed,
            Yaw = Controller(body.AttitudeGains),
            Pitch = Controller(body.AttitudeGains),
            Roll = Controller(body.AttitudeGains),
            CompensateController = Controller(body.FormationGains),
        });
        if (body.VerticalStartAltitude is { } altitude)
            root.Add(new VerticalStartAuthoring { TargetAltitude = altitude });
        return -size.Y / 2;
    }

    static float FillHelicopter(SceneObject root, HelicopterBody body)
    {
        var size = new Vector3(0.4f, 0.3f, 1) * body.Model.Length;
        AddBox(root, size, centerHeight: 0, PhysicsCategoryConfig.Helicopter, new BodyAuthoring { Mass = body.Mass });
        root.Add<HelicopterAuthoring>();
        root.Add(new HelicopterMoveAuthoring
        {
            MovePower = body.MovePower,
            ForwardMoveKoef = HelicopterForwardBoost,
            MaxTiltAngleX = HelicopterPitch,
            MaxTiltAngleZ = HelicopterBank,
            MaxAngularSpeed = body.MaxAngularSpeed,
            LiftController = Controller(body.LiftGains),
            AnglePower = 1,
            AngleController = Controller(body.HeadingGains),
            TiltController = Controller(body.TiltGains),
            CompensateController = Controller(body.FormationGains),
        });
        return -size.Y / 2;
    }

    static float FillLandingVehicle(SceneObject root, LandingVehicleBody body)
    {
        // The vehicle is put onto its track step by step and never falls, and the helicopter that sets it down must not run into it.
        var size = new Vector3(body.Model.Width, 0.4f * body.Model.Length, body.Model.Length);
        AddBox(root, size, centerHeight: size.Y / 2, PhysicsCategoryConfig.LandingVehicle, new BodyAuthoring { GravityFactor = 0 });
        root.Get<ColliderAuthoring>()!.Response = CollisionResponse.QueriesOnly;
        root.Add(new LandingVehicleAuthoring { DeploymentTime = body.DeploymentTime });
        root.Add(new LandingVehicleMoveAuthoring { Speed = body.Speed, RotateLerp = VehicleTurnRate });
        return size.Y;
    }

    static float FillEscort(SceneObject root, EscortBody body)
    {
        var shape = EscortShape.Of(body.Model);
        root.AddHull(shape, body.Handling, body.Survival);
        root.Add<ShipSatellitesAuthoring>();
        return 1.5f * shape.Freeboard;
    }

    /// <summary>A body that reports what it touches and pushes nothing, since it starts inside its ship.</summary>
    static void AddBox(SceneObject root, Vector3 size, float centerHeight, uint category, BodyAuthoring body)
    {
        // The members of a formation cross each other's path in every turn, so aircraft do not collide.
        root.Add(new ColliderAuthoring
        {
            Shape = ColliderShape.Box(size, new Vector3(0, centerHeight, 0)),
            Filter = new CollisionFilter(category, ~(PhysicsCategoryConfig.Airplane | PhysicsCategoryConfig.Helicopter)),
            Response = CollisionResponse.Report,
        });
        root.Add(body);
        root.AddAimRail(size.Z, centerHeight);
    }

    static PIDController Controller(Vector2 gains) => new(gains.X, gains.Y);

    static void FillLauncher(SceneObject root, UnitItem unit, EquippedSocketType socket)
    {
        (Authoring launcher, var crosshair) = socket switch
        {
            EquippedSocketType.StraightLanding => (new StraightLandingSocketAuthoring(), CrosshairType.StraightLanding),
            EquippedSocketType.HelicopterLanding => (new HelicopterLandingSocketAuthoring(), CrosshairType.HelicopterLanding),
            _ => (new BasePawnSocketAuthoring(), CrosshairType.Default),
        };
        root.Add(launcher);
        root.Add(new CrosshairTypeDataAuthoring { Crosshair = crosshair });
        root.AddView();
        if (unit.Stats.PawnSubtype == PawnSubtype.TransportHelicopter)
            root.Add<LandingMotherShipPawnLauncherAuthoring>();
    }

    static void FillLandingGroup(SceneObject root)
    {
        root.Add<LandingGroupAuthoring>();
        root.AddView();
    }

    /// <summary>A wedge: the leader at its tip, the others by turns to the right and to the left behind it.</summary>
    static void FillSquadron(SceneObject root)
    {
        var squadron = root.Add<SquadronAuthoring>();
        for (int index = 0; index < FormationPlaces; index++)
        {
            int rank = (index + 1) / 2;
            int side = index % 2 == 1 ? 1 : -1;
            squadron.Positions.Add(root.Marker("Place", new Vector3(side * FormationSpacing, 0, -FormationStagger) * rank));
        }
    }
}
