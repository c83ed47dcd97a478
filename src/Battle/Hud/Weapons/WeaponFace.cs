using Vantor.Bodies;
using Zeph.Air;
using Zeph.Core;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Weapons;
using Zeph.Weapons.Targeting;
using static Zeph.Localization.Constants.MenuStringKeys;

namespace Zeph.Hud.Weapons;

/// <summary>
/// What a weapon's status leaves out: why its shots would not hit, or why it cannot fire. The names are those of the texts that say so.
/// </summary>
public enum Obstacle
{
    None,

    /// <summary>The weapon's boat has dived, or the enemy in the sight has, and the shots would pass over her.</summary>
    UnderWater,

    /// <summary>The troops are on their way: the vehicle has not yet set up at its point, or still hangs below its helicopter.</summary>
    GoingAshore,

    /// <summary>The target is nearer than the weapon can hit.</summary>
    TooClose,

    /// <summary>Torpedoes would run ashore before they meet anything, and shells or missiles would burst there.</summary>
    LandAhead,

    /// <summary>The sight is below the target, and shells would fall short of it.</summary>
    AimHigher,

    /// <summary>The next round of the magazine is not ready yet.</summary>
    Reloading,

    /// <summary>The units or troops that the launcher carries are out.</summary>
    Launched,

    /// <summary>
    /// No landing point is in the sight. For helicopters there are some within reach; a ship may also have to turn, or even to move away.
    /// </summary>
    NoLandingPoint,
}

/// <summary>What a weapon group's button, the fire button and the crosshair show of the group in one frame.</summary>
/// <param name="Progress">Of reloading or locking on, from 0 to 1.</param>
/// <param name="Ammunition">Loaded and in store together, for a launcher in launches of any size; null when it never runs out.</param>
/// <param name="Magazine">With more than one shot, the ring has a piece for each, of which <c>Loaded</c> are lit.</param>
/// <param name="Pause">What is left of the pause between two rounds, from 1 to 0. The ring loses the spent one meanwhile.</param>
/// <param name="OrderKey">The text that says what the trigger does when the weapon is ready.</param>
public readonly record struct WeaponFace(
    string Icon, WeaponStatus Status, float Progress = 1, float SecondsLeft = 0, int? Ammunition = null, int Loaded = 0, int Magazine = 0,
    float Pause = 0, Obstacle Obstacle = Obstacle.None, string OrderKey = "Game/Hud/Fire")
{
    /// <summary>The pieces of a longer magazine would be too fine to see, so its ring stays whole.</summary>
    const int MaxPieces = 16;

    /// <summary>The share of their range that torpedoes need free of land while no target tells how far they have to run.</summary>
    const float RunWithoutTarget = 0.5f;

    /// <summary>The share of a machine gun's range after which its rounds are gone, however high the sight is raised.</summary>
    const float BulletReach = 1.1f;

    /// <summary>Seconds; a shorter pause between two rounds is over before anybody could read of it.</summary>
    const float MinPause = 0.5f;

    static readonly CollisionFilter _Land = CollisionFilter.Against(PhysicsCategoryConfig.Ground);
    static readonly string[] _StatusKeys = [.. Enum.GetNames<WeaponStatus>().Select(GetWeaponStatusKey)];
    static readonly string[] _ObstacleKeys = [.. Enum.GetNames<Obstacle>().Select(GetWeaponStatusKey)];

    /// <summary>A gun also fires at a target beyond its range, and hits it if the sight is raised above it.</summary>
    public bool CanFire => Status is WeaponStatus.Ready or WeaponStatus.Active or WeaponStatus.OutOfRange;

    /// <summary>The text that says what the weapon does, or what keeps it from firing.</summary>
    public string StatusKey => Obstacle is Obstacle.None ? _StatusKeys[(int)Status] : _ObstacleKeys[(int)Obstacle];

    /// <summary>The text that says what the trigger does; null while it does nothing, or nothing of use.</summary>
    public string? TriggerKey => (Status, Obstacle) switch
    {
        (WeaponStatus.Ready or WeaponStatus.Active, Obstacle.None) => OrderKey,
        (WeaponStatus.Active, Obstacle.Launched) => "Game/Hud/TakeOver",
        _ => null,
    };

    /// <summary>What is not loaded; null when it never runs out.</summary>
    public int? Reserve => Ammunition - Loaded;

    public int RingPieces => CanFire && Magazine is > 1 and <= MaxPieces ? Magazine : 0;

    public float RingFill => Status switch
    {
        WeaponStatus.Reloading or WeaponStatus.Capturing => Progress,
        _ when CanFire && Magazine > 1 => (Loaded + Pause) / Magazine,
        _ => 1,
    };

    public static WeaponFace Of(World world, Entity pawn, Entity group, string icon)
    {
        var weapons = world.Get<WeaponGroupData>(group);
        var status = world.Get<WeaponGroupStatusData>(group);
        var first = world.FirstWeaponOf(group);
        bool isLauncher = world.Has<VehicleSocketGroup>(group);
        int shotsARound = world.TryGet(first, out FakeShotRechargingData fake) ? fake.ShotsARound : 1;
        int unitsAShot = isLauncher ? Math.Max(world.Get<WeaponMagasinData>(first).MagasinSize, 1) : shotsARound;
        int loaded = ShotsOf(Math.Max(weapons.CurrentMagasin, 0), unitsAShot);
        var seen = SeenStatus(world, pawn, group, status.Status);
        var obstacle = ObstacleTo(world, pawn, group, seen);
        bool isTargetUnderWater = obstacle is Obstacle.UnderWater && seen is not WeaponStatus.Inactive;
        var face = new WeaponFace(
            icon,
            isTargetUnderWater ? WeaponStatus.NoTarget : seen,
            Progress: 1 - status.CurrentValueNormalized,
            SecondsLeft: status.CurrentValue,
            Ammunition: weapons.AmmunitionInfinity ? null : loaded + ShotsOf((int)weapons.AmmunitionCount, unitsAShot),
            Loaded: loaded,
            Magazine: world.Get<WeaponGroupStaticData>(group).MagasinSize / shotsARound,
            Pause: PauseOf(world, group),
            Obstacle: obstacle,
            OrderKey: OrderKeyOf(world, group));
        if (!world.Has<HelicopterLandingTag>(group))
            return face;

        // A helicopter carries one landing. The others wait on the ship, and the helicopter's group counts those.
        int landings = HasTroops(world, pawn) ? 1 : 0;
        return face with { Loaded = landings, Ammunition = landings };
    }

    static string OrderKeyOf(World world, Entity group)
    {
        if (world.Has<ActiveLandingZoneData>(group))
            return "Game/Hud/Land";
        return world.Has<VehicleSocketGroup>(group) ? "Game/Hud/Launch" : "Game/Hud/Fire";
    }

    /// <summary>The last launch may go out with fewer units than the others, and a round counts until all of its shots are out.</summary>
    static int ShotsOf(int units, int unitsAShot) => (units + unitsAShot - 1) / unitsAShot;

    static WeaponStatus SeenStatus(World world, Entity pawn, Entity group, WeaponStatus status) => status switch
    {
        _ when world.IsOutOfArc(group) => WeaponStatus.Blocked,

        // Missiles and torpedoes arm only after some distance, but a mortar's shells burst anywhere.
        WeaponStatus.OutOfRange when world.Has<MortarTag>(world.FirstWeaponOf(group)) && IsTooCloseFor(world, group) =>
            world.Get<WeaponGroupData>(group) is { AimedCount: > 0, MagazineFilled: true } ? WeaponStatus.Ready : WeaponStatus.Aiming,

        // A bomb falls where height and speed take it, so the distance to the target does not matter.
        WeaponStatus.Ready or WeaponStatus.OutOfRange when world.Has<AirbombTag>(world.FirstWeaponOf(group)) =>
            world.WouldBombsHit(pawn, group) ? WeaponStatus.Ready : WeaponStatus.OutOfRangeBlock,

        // The flames of a flame boat never leap further, while the rounds of machine guns fly on for a little.
        WeaponStatus.OutOfRange when world.Has<HiddenWeaponTag>(world.FirstWeaponOf(group)) || IsTooFarForBullets(world, group) =>
            WeaponStatus.OutOfRangeBlock,
        WeaponStatus.Ready when LacksTarget(world, group) => WeaponStatus.NoTarget,

        // Heavy rockets report both the depth and a wrong range as "out of range".
        WeaponStatus.OutOfRangeBlock when HasDived(world, pawn)
            && world.Get<WeaponGroupData>(group) is { Available: false, TargetIsOutOfRange: false } => WeaponStatus.Inactive,

        // The status of a helicopter's group is that of the landings which wait on the ship.
        WeaponStatus.Blocked or WeaponStatus.OutOfRangeBlock when world.Has<HelicopterLandingTag>(group) =>
            HasTroops(world, pawn) ? WeaponStatus.OutOfRangeBlock : WeaponStatus.NoAmmo,
        _ => status,
    };

    static Obstacle ObstacleTo(World world, Entity pawn, Entity group, WeaponStatus status) => status switch
    {
        WeaponStatus.Inactive when HasDived(world, pawn) => Obstacle.UnderWater,
        WeaponStatus.Ready or WeaponStatus.Aiming or WeaponStatus.NoTarget when PassesOverTarget(world, pawn, group) => Obstacle.UnderWater,
        WeaponStatus.Inactive or WeaponStatus.OutOfRangeBlock when world.Has<LandingVehicleTag>(pawn) && !world.Has<LandingReady>(pawn)
            => Obstacle.GoingAshore,
        WeaponStatus.OutOfRangeBlock when world.Has<OnLandingTask>(pawn) => Obstacle.GoingAshore,
        WeaponStatus.OutOfRange or WeaponStatus.OutOfRangeBlock when IsTooCloseFor(world, group) => Obstacle.TooClose,
        WeaponStatus.Ready or WeaponStatus.OutOfRange when MeetsLand(world, pawn, group) => Obstacle.LandAhead,
        WeaponStatus.Ready when world.WouldFallShort(group) => Obstacle.AimHigher,
        WeaponStatus.Ready or WeaponStatus.OutOfRange when PauseOf(world, group) > 0 => Obstacle.Reloading,
        WeaponStatus.Active when world.Has<VehicleSocketGroup>(group) => Obstacle.Launched,
        WeaponStatus.OutOfRangeBlock when world.Has<TroopsOutTag>(world.FirstWeaponOf(group)) => Obstacle.Launched,
        WeaponStatus.OutOfRangeBlock when world.TryGet(group, out ActiveLandingZoneData beach)
            && (!beach.ActiveZoneEntity.IsNull || world.Has<StraightLandingTag>(group)) => Obstacle.NoLandingPoint,
        _ => Obstacle.None,
    };

    static bool HasDived(World world, Entity pawn) => world.TryGet(pawn, out ShipDiveData dive) && (dive.Dive || dive.IsUnderWater);

    static bool HasTroops(World world, Entity helicopter) => !world.Has<ReturnAfterLandingTag>(helicopter);

    /// <summary>The share that is left of the pause until one of the loaded weapons that bear can fire its next round.</summary>
    static float PauseOf(World world, Entity group)
    {
        float whole = world.Get<WeaponGroupStaticData>(group).ShootCooldownTime;
        if (whole < MinPause)
            return 0;

        float? shortest = null;
        foreach (var weapon in world.Buffer<SocketItemElementData>(group))
        {
            float left = world.Get<RechargingData>(weapon.Entity).ShootWaitTime;
            if (world.Get<AimData>(weapon.Entity).Aimed && world.IsLoaded(weapon.Entity))
                shortest = MathF.Min(shortest ?? left, left);
        }

        return (shortest ?? 0) / whole;
    }

    /// <summary>The flames of a flame boat have no trigger: they leap at the ship in view once she is in reach.</summary>
    static bool LacksTarget(World world, Entity group) => world.Has<HiddenWeaponTag>(world.FirstWeaponOf(group))
        && !(world.TryGet(group, out TargetData aim) && !aim.Target.IsNull);

    /// <summary>
    /// Whether the sight is on a dived boat that the shots pass over. Only torpedoes reach her, whatever sinks before it bursts, and the wide
    /// blast of heavy missiles.
    /// </summary>
    static bool PassesOverTarget(World world, Entity pawn, Entity group)
    {
        bool burstsAbove = !world.Has<HeavyRocketData>(group) && world.TryGet(world.FirstWeaponOf(group), out FiredProjectileData fired)
            && (fired.DetectionHitType & RadiusDetectionHitType.UnderWater) == 0
            && world.TryGet(group, out FocusingData prey) && (prey.FocusingTargetLayers & FocusLayerType.Underwater) == 0;
        return burstsAbove && world.TryGet(group, out TargetData aim) && aim.Target.IsNull
            && !world.EnemyInSight(pawn, FocusLayerType.Underwater).IsNull;
    }

    static bool MeetsLand(World world, Entity pawn, Entity group)
    {
        var weapon = world.FirstWeaponOf(group);
        bool isFan = world.Has<UnguidedTorpedoLauncherTag>(weapon);
        if (!isFan && !world.Has<TorpedoLauncherTag>(weapon))
            return FliesLow(world, group, weapon) && world.WouldStrikeLand(group);

        world.TryGet(group, out TargetData aim);

        // Torpedoes of a dived boat rise to the surface at once, unless they chase another one.
        var tubes = world.PositionOf(pawn);
        var start = world.IsUnderWater(aim.Target) ? InWater(tubes) : tubes.WithY(0);
        var way = world.TryGet(aim.Target, out WorldMatrix target) ? InWater(target.Position) - start : Vector3.Zero;
        if (isFan)
        {
            float run = way == Vector3.Zero ? RunWithoutTarget * world.Get<WeaponRangeData>(group).MaxRange : way.Length();
            way = world.SectorCrosshairOf(pawn).Direction * run;
        }

        // An aircraft's first fall into the water. Above an island that ray would begin inside it, where it meets no land.
        return way != Vector3.Zero
            && (world.Bodies.CastRay(tubes, start, _Land, out _) || world.Bodies.CastRay(start, start + way, _Land, out _));
    }

    /// <summary>Heavy missiles and mortar shells come down from above every island.</summary>
    static bool FliesLow(World world, Entity group, Entity weapon) => world.Has<RocketLauncherTag>(weapon)
        ? !world.Has<HeavyRocketData>(group)
        : world.Has<BallisticTag>(weapon) && !world.Has<MortarTag>(weapon);

    static Vector3 InWater(Vector3 place) => place.WithY(MathF.Min(place.Y, 0));

    static bool IsTooFarForBullets(World world, Entity group) =>
        world.Has<MachinegunShootingData>(group) && world.AimPointOf(group) is { } point
        && Vector3.Distance(world.PositionOf(group), point) > BulletReach * world.Get<WeaponRangeData>(group).MaxRange;

    static bool IsTooCloseFor(World world, Entity group) =>
        world.TryGet(group, out WeaponRangeData range) && world.AimPointOf(group) is { } point
        && Vector3.Distance(world.PositionOf(group), point) < range.MinRange;
}
