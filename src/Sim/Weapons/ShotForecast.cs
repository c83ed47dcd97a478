using Vantor.Bodies;
using Zeph.Projectiles.Guided;
using Zeph.Weapons.Targeting;

namespace Zeph.Weapons;

/// <summary>
/// Whether a shot would reach its target if it were fired now: the player's sight shows it, and bots wait for it, as do all bombs.
/// </summary>
public static class ShotForecast
{
    const float DeckHeight = 1.5f;

    /// <summary>Metres that are added to half a stick of bombs, for a pilot who looks only a few times a second.</summary>
    const float ReleaseMargin = 2;

    /// <summary>Metres beside the hull at which bombs are still worth dropping.</summary>
    const float SideTolerance = 7;

    /// <summary>The straight pieces in which a curved flight is searched for land; each strays less than 3 m from the curve.</summary>
    const int FlightPieces = 4;

    /// <summary>Metres around an enemy ashore in which a shot that falls short meets its beach or clearing, not a hill before it.</summary>
    const float OwnGround = 10;

    /// <summary>The share of the way to an enemy below which no shell reaches her, however it scatters and the waves lift the gun.</summary>
    const float SureMiss = 0.85f;

    /// <summary>Metres by which waves may have moved an enemy since the sight met the water at her height.</summary>
    const float WaterTolerance = 0.5f;

    static readonly CollisionFilter _Land = CollisionFilter.Against(PhysicsCategoryConfig.Ground);

    /// <summary>Whether no land lies between the two decks. The eye sits higher than shells fly, and sees over low islands.</summary>
    public static bool HasLineOfFire(this World world, Entity unit, Entity target) =>
        world.TryGet(unit, out WorldMatrix from) && world.TryGet(target, out WorldMatrix to)
        && !world.Bodies.CastRay(OnDeck(from.Position), OnDeck(to.Position), _Land, out _);

    /// <summary>
    /// Whether land stops a gun's shells or a launcher's rockets short of the enemy in their sight; they curve over low islands.
    /// </summary>
    public static bool WouldStrikeLand(this World world, Entity group)
    {
        var weapon = world.FirstWeaponOf(group);
        if (!world.TryGet(group, out TargetData aim) || !world.TryGet(aim.Target, out WorldMatrix target)
            || !world.TryGetBuffer<ShootPivotElement>(weapon, out var muzzles) || muzzles is not [var muzzle, ..])
            return false;

        var start = world.Get<WorldMatrix>(muzzle.Entity).Pose;
        var end = OnDeck(target.Position);
        Span<Vector3> flight = stackalloc Vector3[FlightPieces + 1];
        if (world.Has<RocketLauncherTag>(weapon))
            PlotRocket(world, weapon, start, end, flight);
        else
            PlotShell(world, weapon, start.Position, end, flight);

        bool isAshore = world.IsInLayers(aim.Target, FocusLayerType.Ground);
        for (int piece = 0; piece < FlightPieces; piece++)
        {
            if (world.Bodies.CastRay(flight[piece], flight[piece + 1], _Land, out var hit))
                return !isAshore || Vector3.Distance(hit.Point, target.Position) > OwnGround;
        }

        return false;
    }

    /// <summary>
    /// Whether a gun is aimed at the water so far before the enemy in its sight that the shells cannot reach her, even if she comes nearer
    /// while they fly. Never true of mortars: their shells fly so long that the point may be where another enemy will be by then.
    /// </summary>
    public static bool WouldFallShort(this World world, Entity group)
    {
        var gun = world.FirstWeaponOf(group);
        if (!world.Has<BallisticTag>(gun) || world.Has<PredictionShootTag>(gun) || world.Has<MortarTag>(gun)
            || !world.TryGet(group, out TargetData aim) || !world.TryGet(aim.Target, out WorldMatrix target))
            return false;

        // A point above the water is on another ship in the way, or on land.
        if (aim.TargetPosition.Y > target.Position.Y + WaterTolerance)
            return false;

        var start = world.PositionOf(group);
        var way = (target.Position - start).WithY(0);
        var shot = (aim.TargetPosition - start).WithY(0);
        float distance = way.Length(), reach = shot.Length();
        if (Vector3.Distance(way, shot * (distance / reach)) > FocusSystem.MaxLead)
            return false;

        world.TryGet(aim.Target, out AimRailData hull);
        float approach = -Vector3.Dot(world.VelocityOf(aim.Target), way) / world.ProjectileSpeedOf(gun);
        return reach < distance * SureMiss - hull.Length / 2 - MathF.Max(approach, 0);
    }

    /// <summary>Whether a group's bombs would fall across any enemy that its crew sees. Close by, the sight looks over enemies.</summary>
    public static bool WouldBombsHit(this World world, Entity aircraft, Entity group)
    {
        if (!world.TryGet(group, out FocusingData prey) || !world.TryGetBuffer<PossibleTarget>(aircraft, out var possibleTargets))
            return false;

        var bay = world.FirstWeaponOf(group);
        foreach (var possible in possibleTargets)
        {
            var candidate = possible.Entity;
            bool isPrey = world.TryGet(candidate, out FocusData focus) && (focus.FocusTargetType & prey.FocusingTargetType) != 0
                && world.AreEnemies(aircraft, candidate);
            if (isPrey && world.WouldBombHit(aircraft, bay, candidate))
                return true;
        }

        return false;
    }

    /// <summary>Whether a stick of bombs would fall across the target, even if only across a ship's bow or stern.</summary>
    public static bool WouldBombHit(this World world, Entity aircraft, Entity bay, Entity target)
    {
        if (!world.TryGet(target, out WorldMatrix place))
            return false;

        var position = world.PositionOf(aircraft);
        var launch = world.VelocityOf(aircraft) * world.Get<SpeedData>(bay).Speed;
        float drop = MathF.Max(position.Y - place.Position.Y, 0);
        float seconds = (launch.Y + MathF.Sqrt(launch.Y * launch.Y + 2 * BodySpace.EarthGravity * drop)) / BodySpace.EarthGravity;
        var course = launch.WithY(0).Normalized();

        // As seen from the target, which moves on while they fall.
        var start = position - world.VelocityOf(target) * seconds;
        var landing = start + launch * seconds;
        var aim = place.Position;
        if (!PassesOver(aim, landing, course) && world.TryGet(target, out AimRailData hull))
            aim = hull.Raycast(world, place.Forward, start, course);
        float stickSeconds = world.Get<WeaponMagasinData>(bay).MagasinSize * world.Get<RechargingData>(bay).ShootCooldownTime;
        float halfStick = world.VelocityOf(aircraft).Length() * stickSeconds / 2;
        return MathF.Abs(Vector3.Dot(landing - aim, course)) < halfStick + ReleaseMargin && PassesOver(aim, landing, course);
    }

    static bool PassesOver(Vector3 point, Vector3 landing, Vector3 course) =>
        Vectors.ProjectOnPlane((landing - point).WithY(0), course).Length() < SideTolerance;

    /// <summary>The curve that a rocket steers along. To which side of it the rocket will weave is not known before the shot.</summary>
    static void PlotRocket(World world, Entity launcher, in TransformData muzzle, Vector3 end, Span<Vector3> flight)
    {
        var start = world.Get<RocketLaunchData>(launcher).StartFrom(muzzle);
        var curves = world.Get<ProjectileTrajectoryCurveData>(world.Get<FiredProjectileData>(launcher).ProjectileEntity);
        var steering = Homing.InitialSteering(projectileId: 0, start, end, magnitude: (end - start).XZ().Length());
        for (int point = 0; point < flight.Length; point++)
        {
            float share = (float)point / FlightPieces;
            float height = TrajectoryExtension.CalculateTargetHeightForCurveTrajectory(steering, curves, share, end);
            flight[point] = Vector3.Lerp(start, end, share).WithY(height);
        }
    }

    /// <summary>
    /// The arc of a shell that leaves the way the gun is aimed, as far as the target is away. One that falls short meets water, not the bed.
    /// </summary>
    static void PlotShell(World world, Entity gun, Vector3 muzzle, Vector3 end, Span<Vector3> flight)
    {
        var launch = world.Get<TargetWeaponDirectionData>(gun).Direction.Normalized() * world.ProjectileSpeedOf(gun);
        world.TryGet(world.Get<FiredProjectileData>(gun).ProjectileEntity, out CannonGravityFactor pull);
        var fall = world.Bodies.Gravity * (pull.Value / 2);
        float seconds = (end - muzzle).XZ().Length() / launch.XZ().Length();
        for (int point = 0; point < flight.Length; point++)
        {
            float time = seconds * point / FlightPieces;
            var place = muzzle + launch * time + fall * (time * time);
            flight[point] = place.WithY(MathF.Max(place.Y, 0));
        }
    }

    static Vector3 OnDeck(Vector3 position) => position.WithY(MathF.Max(position.Y, DeckHeight));
}
