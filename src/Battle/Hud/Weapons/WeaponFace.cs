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

/// <summary>What a weapon group's button, the fire button and the crosshair show of the group in one frame.</summary>
/// <param name="Progress">Of reloading or locking on, from 0 to 1.</param>
/// <param name="Ammunition">Loaded and in store together, for a launcher in launches of any size; null when it never runs out.</param>
/// <param name="Magazine">With more than one shot, the ring has a piece for each, of which <c>Loaded</c> are lit.</param>
/// <param name="IsUnderWater">It cannot fire because its boat has dived.</param>
/// <param name="IsLauncher">It launches units, and while those are out its trigger takes the player to them.</param>
/// <param name="IsLanding">It needs a free landing point in its sight.</param>
/// <param name="IsBeachInReach">There are landing points that it could go to from here.</param>
/// <param name="AreTroopsOut">The troops that it could land are ashore, or on their way.</param>
/// <param name="IsGoingAshore">It stands on a landing vehicle that has not yet set up at its point.</param>
/// <param name="IsTooClose">Its target is nearer than it can hit.</param>
/// <param name="IsLandAhead">Its torpedoes would run ashore before they meet anything, or its shells or missiles burst there.</param>
/// <param name="IsTargetUnderWater">The enemy in the sight has dived, and its shots pass over her.</param>
public readonly record struct WeaponFace(
    string Icon, WeaponStatus Status, float Progress = 1, float SecondsLeft = 0, int? Ammunition = null, int Loaded = 0, int Magazine = 0,
    bool IsUnderWater = false, bool IsLauncher = false, bool IsLanding = false, bool IsBeachInReach = false, bool AreTroopsOut = false,
    bool IsGoingAshore = false, bool IsTooClose = false, bool IsLandAhead = false, bool IsTargetUnderWater = false)
{
    /// <summary>The pieces of a longer magazine would be too fine to see, so its ring stays whole.</summary>
    const int MostPieces = 16;

    /// <summary>The share of their range that torpedoes need free of land while no target tells how far they have to run.</summary>
    const float LeastRun = 0.5f;

    static readonly CollisionFilter _Land = CollisionFilter.Against(PhysicsCategoryConfig.Ground);
    static readonly string[] _StatusKeys = [.. Enum.GetNames<WeaponStatus>().Select(GetWeaponStatusKey)];

    /// <summary>A gun also fires at a target beyond its range, and may hit it.</summary>
    public bool CanFire => Status is WeaponStatus.Ready or WeaponStatus.Active or WeaponStatus.OutOfRange;

    /// <summary>The text that says what the weapon does, or what keeps it from firing.</summary>
    public string StatusKey => this switch
    {
        { IsUnderWater: true } or { IsTargetUnderWater: true } => "Game/WeaponStatus/UnderWater",
        { IsGoingAshore: true, Status: WeaponStatus.Inactive or WeaponStatus.OutOfRangeBlock } => "Game/WeaponStatus/GoingAshore",
        { IsTooClose: true, Status: WeaponStatus.OutOfRange or WeaponStatus.OutOfRangeBlock } => "Game/WeaponStatus/TooClose",
        { IsLandAhead: true, Status: WeaponStatus.Ready or WeaponStatus.OutOfRange } => "Game/WeaponStatus/LandAhead",
        { IsLauncher: true, Status: WeaponStatus.Active } or { AreTroopsOut: true, Status: WeaponStatus.OutOfRangeBlock }
            => "Game/WeaponStatus/Launched",
        { IsBeachInReach: true, Status: WeaponStatus.OutOfRangeBlock } => "Game/WeaponStatus/NoLandingPoint",
        _ => _StatusKeys[(int)Status],
    };

    /// <summary>The text that says what the trigger does; null while it does nothing, or nothing of use.</summary>
    public string? TriggerKey => this switch
    {
        { Status: WeaponStatus.Ready, IsLandAhead: true } => null,
        { Status: WeaponStatus.Ready, IsLanding: true } => "Game/Hud/Land",
        { Status: WeaponStatus.Ready, IsLauncher: true } => "Game/Hud/Launch",
        { Status: WeaponStatus.Active, IsLauncher: true } => "Game/Hud/TakeOver",
        { Status: WeaponStatus.Ready or WeaponStatus.Active } => "Game/Hud/Fire",
        _ => null,
    };

    /// <summary>What is not loaded; null when it never runs out.</summary>
    public int? Reserve => Ammunition - Loaded;

    public int RingPieces => CanFire && Magazine is > 1 and <= MostPieces ? Magazine : 0;

    public float RingFill => Status switch
    {
        WeaponStatus.Reloading or WeaponStatus.Capturing => Progress,
        _ when CanFire && Magazine > 1 => (float)Loaded / Magazine,
        _ => 1,
    };

    public static WeaponFace Of(World world, Entity pawn, Entity group, string icon)
    {
        var weapons = world.Get<WeaponGroupData>(group);
        var status = world.Get<WeaponGroupStatusData>(group);
        bool hasDived = world.TryGet(pawn, out ShipDiveData dive) && (dive.Dive || dive.IsUnderWater);

        // Heavy rockets report both the depth and a wrong range as "out of range".
        bool isShutIn = status.Status is WeaponStatus.Inactive
            || status.Status is WeaponStatus.OutOfRangeBlock && !weapons.Available && !weapons.TargetIsOutOfRange;
        bool isLauncher = world.Has<VehicleSocketGroup>(group);
        var first = world.FirstWeaponOf(group);
        int shotsARound = world.TryGet(first, out FakeShotRechargingData fake) ? fake.ShotsARound : 1;
        int unitsAShot = isLauncher ? Math.Max(world.Get<WeaponMagasinData>(first).MagasinSize, 1) : shotsARound;
        int loaded = ShotsOf(Math.Max(weapons.CurrentMagasin, 0), unitsAShot);
        bool isLanding = world.TryGet(group, out ActiveLandingZoneData beach);
        bool isTooClose = IsTooCloseFor(world, group);
        var seen = SeenStatus(world, pawn, group, status.Status, isTooClose);
        bool isTargetUnderWater = seen is WeaponStatus.Ready or WeaponStatus.Aiming or WeaponStatus.NoTarget
            && PassesOverTarget(world, pawn, group);
        var face = new WeaponFace(
            icon,
            isTargetUnderWater ? WeaponStatus.NoTarget : seen,
            Progress: 1 - status.CurrentValueNormalized,
            SecondsLeft: status.CurrentValue,
            Ammunition: weapons.AmmunitionInfinity ? null : loaded + ShotsOf((int)weapons.AmmunitionCount, unitsAShot),
            Loaded: loaded,
            Magazine: world.Get<WeaponGroupStaticData>(group).MagasinSize / shotsARound,
            IsUnderWater: hasDived && isShutIn,
            IsLauncher: isLauncher,
            IsLanding: isLanding,
            IsBeachInReach: isLanding && !beach.ActiveZoneEntity.IsNull,
            AreTroopsOut: world.Has<TroopsOutTag>(first),
            IsGoingAshore: world.Has<LandingVehicleTag>(pawn) && !world.Has<LandingReady>(pawn),
            IsTooClose: isTooClose,
            IsLandAhead: seen is WeaponStatus.Ready or WeaponStatus.OutOfRange && MeetsLand(world, pawn, group),
            IsTargetUnderWater: isTargetUnderWater);
        return world.Has<HelicopterLandingTag>(group) ? face.OfTransport(hasTroops: !world.Has<OnLandingTask>(pawn)) : face;
    }

    /// <summary>
    /// A helicopter carries one landing. The others wait on the ship, and the status of the helicopter's group counts those.
    /// </summary>
    WeaponFace OfTransport(bool hasTroops) => this with
    {
        Status = Status is not WeaponStatus.Blocked ? Status : hasTroops ? WeaponStatus.OutOfRangeBlock : WeaponStatus.NoAmmo,
        Loaded = hasTroops ? 1 : 0,
        Ammunition = hasTroops ? 1 : 0,
    };

    /// <summary>The last launch may go out with fewer units than the others, and a round counts until all of its shots are out.</summary>
    static int ShotsOf(int units, int unitsAShot) => (units + unitsAShot - 1) / unitsAShot;

    static WeaponStatus SeenStatus(World world, Entity pawn, Entity group, WeaponStatus status, bool isTooClose) => status switch
    {
        _ when world.IsOutOfArc(group) => WeaponStatus.Blocked,

        // Missiles and torpedoes arm only after some distance, but a mortar's shells burst anywhere.
        WeaponStatus.OutOfRange when isTooClose && world.Has<MortarTag>(world.FirstWeaponOf(group)) =>
            world.Get<WeaponGroupData>(group) is { AimedCount: > 0, MagazineFilled: true } ? WeaponStatus.Ready : WeaponStatus.Aiming,

        // A bomb falls where height and speed take it, so the distance to the target does not matter.
        WeaponStatus.Ready or WeaponStatus.OutOfRange when world.Has<AirbombTag>(world.FirstWeaponOf(group)) =>
            world.WouldBombsHit(pawn, group) ? WeaponStatus.Ready : WeaponStatus.OutOfRangeBlock,
        WeaponStatus.Ready when LacksTarget(world, group) => WeaponStatus.NoTarget,
        _ => status,
    };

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
            float run = way == Vector3.Zero ? LeastRun * world.Get<WeaponRangeData>(group).MaxRange : way.Length();
            way = world.SectorCrosshairOf(pawn).Direction * run;
        }

        return way != Vector3.Zero && world.Bodies.Ray(start, start + way, _Land, out _);
    }

    /// <summary>Heavy missiles and mortar shells come down from above every island.</summary>
    static bool FliesLow(World world, Entity group, Entity weapon) => world.Has<RocketLauncherTag>(weapon)
        ? !world.Has<HeavyRocketData>(group)
        : world.Has<BallisticTag>(weapon) && !world.Has<MortarTag>(weapon);

    static Vector3 InWater(Vector3 place) => place.WithY(MathF.Min(place.Y, 0));

    static bool IsTooCloseFor(World world, Entity group) =>
        world.TryGet(group, out WeaponRangeData range) && world.AimPointOf(group) is { } point
        && Vector3.Distance(world.PositionOf(group), point) < range.MinRange;
}
