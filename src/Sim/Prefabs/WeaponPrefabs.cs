using Quill.Protocol;
using Zeph.Items.Records;
using Zeph.Models.Shapes;

namespace Zeph.Prefabs;

/// <summary>The template of every weapon, with the joints and muzzles of its model, and those of the records of its shots.</summary>
static class WeaponPrefabs
{
    const string TurretShot = PrefabPaths.Others + "TurretShootData";
    const string RocketShot = PrefabPaths.Others + "RocketShootData";
    const string TorpedoFanShot = PrefabPaths.Others + "UnguidedTorpedoShootData";
    const string BombShot = PrefabPaths.Others + "AirbombShootData";
    const string MineShot = PrefabPaths.Others + "NavalMineShootData";
    const string Feedback = PrefabPaths.Others + "FeedbackSignalData";

    [TemplateFamily(PrefabPaths.Weapons)]
    static IEnumerable<Template> Weapons() => ItemCatalogue.Shipped.All<WeaponItem>()
        .Select(weapon => PrefabParts.Prefab(PrefabPaths.Weapons + weapon.Id, root => Fill(root, weapon)));

    [TemplateFamily(PrefabPaths.Others)]
    static IEnumerable<Template> Records() =>
    [
        PrefabParts.Prefab<WeaponGroupAuthoring>(PrefabPaths.SocketGroup(EquippedSocketType.Weapon)),
        PrefabParts.Prefab<ShootIntentionAuthoring>(PrefabPaths.ShootIntention),
        PrefabParts.Prefab<TurretShootDataAuthoring>(TurretShot),
        PrefabParts.Prefab<RocketShootDataAuthoring>(RocketShot),
        PrefabParts.Prefab<UnguidedTorpedoShootDataAuthoring>(TorpedoFanShot),
        PrefabParts.Prefab<AirbombShootDataAuthoring>(BombShot),
        PrefabParts.Prefab<NavalMineShootDataAuthoring>(MineShot),
        PrefabParts.Prefab<FeedbackSignalDataAuthoring>(Feedback),
    ];

    static void Fill(SceneObject root, WeaponItem weapon)
    {
        var mechanism = weapon.Mechanism;
        var (kind, shotRecord) = KindOf(weapon);
        kind.FovMult = mechanism.FovMult;
        kind.CanUnderwaterFire = mechanism.CanUnderwaterFire;

        var socketItem = mechanism.Type == WeaponKind.KamikazeLauncher
            ? new BaseKamikazeWeaponAuthoring()
            : new BaseShootingWeaponAuthoring();
        socketItem.ShootDataPrefab = shotRecord;
        socketItem.FeedbackDataPrefab = Feedback;

        root.Add(socketItem);
        root.Add(kind);
        root.Add(new CrosshairTypeDataAuthoring { Crosshair = mechanism.Crosshair });
        root.Add<StatusEffectSourceDataAuthoring>();
        root.Add<AmmoDetonationSourceAuthoring>();
        root.AddView();
        AddJoints(root, WeaponRig.Of(weapon.Model), mechanism.Elevation);
        if (mechanism.Projectile is { } projectile)
            root.Add(new FiredProjectileDataAuthoring { Projectile = PrefabPaths.Projectiles + projectile });
        if (mechanism.LeadShooting)
            root.Add<PredictionShootAuthoring>();
        if (mechanism.Hidden)
            root.Add<AbilityWeaponAuthoring>();
    }

    static (BaseWeaponAuthoring Kind, string? ShotRecord) KindOf(WeaponItem weapon) => weapon.Mechanism.Type switch
    {
        WeaponKind.Turret => (new TurretAuthoring(), TurretShot),
        WeaponKind.Machinegun => (new MachinegunAuthoring(), TurretShot),
        WeaponKind.Mortar => (new MortarAuthoring(), TurretShot),
        WeaponKind.Flamethrower => (new FlamethrowerAuthoring(), TurretShot),
        WeaponKind.RocketLauncher => (RocketLauncher(weapon.Mechanism), RocketShot),
        WeaponKind.TorpedoLauncher => (new TorpedoLauncherAuthoring(), RocketShot),
        WeaponKind.UnguidedTorpedoLauncher => (new UnguidedTorpedoLauncherAuthoring(), TorpedoFanShot),
        WeaponKind.NavalMine => (new NavalMineAuthoring(), MineShot),
        WeaponKind.Airbomb => (new AirbombAuthoring(), BombShot),
        WeaponKind.KamikazeLauncher => (new KamikazeLauncherAuthoring { Damage = weapon.Stats.ProjectileDamage }, null),
        var type => throw new PlainException($"There is no weapon of type {type}."),
    };

    static RocketLauncherAuthoring RocketLauncher(WeaponMechanism mechanism) => new()
    {
        LaunchType = mechanism.LaunchType,
        RocketDelay = mechanism.RocketDelay,
        MortarStartMaxPosition = mechanism.MortarStartMaxPosition,
        HeavyRocket = mechanism.HeavyRocketDetonationHeight is not null,
        HeavyRocketDetonationHeight = mechanism.HeavyRocketDetonationHeight ?? 0,
    };

    static void AddJoints(SceneObject root, WeaponRig rig, Vector2? elevation)
    {
        var yaw = root.Marker("Yaw", Vector3.Zero);
        var pitch = yaw.Marker("Pitch", rig.PitchPivot);
        pitch.Transform.LocalRotation = Rotations.Euler(-rig.RestElevation, 0, 0);
        foreach (var muzzle in rig.Muzzles)
            pitch.Marker("Muzzle", muzzle).Add<ShootPivotDataAuthoring>();
        root.Add<ShootPivotsDataAuthoring>();
        if (elevation is not { } limits)
            return;

        root.Add(new RotationDataAuthoring { RotationRoot = yaw, CheckAimed = true });
        root.Add(new ElevationDataAuthoring
        {
            ElevationRoot = pitch,
            MinAngle = limits.X,
            MaxAngle = limits.Y,
            InitialAngle = -rig.RestElevation,
            CheckAimed = true,
        });
    }
}
