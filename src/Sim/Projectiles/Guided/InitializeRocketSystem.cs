/*
 * Readies each new rocket for flight: puts it at its launcher's start point, decodes its aim,
 * seeds its steering and target data and signals the spawn. A heavy rocket takes a place on the
 * map from its message, the others an entity by id. A rocket without a launcher or a readable aim
 * is discarded. For a real heavy rocket, Announce then runs CalculateRocketMovement over the
 * freshly written data, so it must come last of the writes.
 */
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Net.Pawns;
using Zeph.Projectiles.Flight;
using Zeph.Signals;

namespace Zeph.Projectiles.Guided;

/// <summary>Gives a new rocket its target: a ship or an aircraft, or for a heavy one a place on the map.</summary>
public sealed class InitializeRocketSystem : EntitySystem
{
    /// <summary>The estimate of a heavy rocket's flight only feeds markers, so its steps are this many seconds long.</summary>
    public const float EstimateStep = 0.2f;

    /// <summary>
    /// Ends the estimate for a rocket that never arrives. With steps of 0.2 seconds it covers at
    /// most 100 seconds of flight.
    /// </summary>
    const int MaxEstimateSteps = 500;

    /// <summary>Metres from its aim point within which the estimate counts a rocket as arrived.</summary>
    const float Arrived = 0.5f;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PredictedDamageToLocalSystem _PredictedDamageToLocalSystem = null!;

    /// <summary>Flies a rocket ahead in coarse steps, up to its point or the water.</summary>
    public static (float Seconds, float Distance) CalculateRocketMovement(
        ProjectileDirectionData flight, in ProjectileTrajectoryCurveData curves, Vector3 position, Quaternion rotation,
        Vector3 aim, float speed, float delay, float stepSeconds)
    {
        // The launch delay counts as time but not as distance. The steering state came by value,
        // so the calls below advance only this copy and the real rocket still starts fresh.
        float seconds = delay, distance = 0;
        for (int step = 0; step < MaxEstimateSteps && position.Y > 0 && Vector3.Distance(position, aim) > Arrived; step++)
        {
            // Steering comes before the motor, as in the real simulation, because RunMotor moves
            // LifeTime on and both must see the same age.
            var course = TrajectoryExtension.GetCurveTrajectorySteerDirection(
                ref flight, curves, position, aim, rotation, speed, stepSeconds);
            float way = speed * Homing.RunMotor(ref flight, curves, stepSeconds) * stepSeconds;
            // A step this coarse can jump over the point, and the rocket would circle it to the last step.
            float left = Vector3.Distance(position, aim);
            // Counts only the needed part of the last step: with 6 m left and a way of 10 m in 0.2
            // seconds, it adds 0.12 seconds and 6 m. The loop condition keeps the rest above half
            // a metre, so the way is not zero here.
            if (left <= way)
                return (seconds + stepSeconds * left / way, distance + left);

            // The next step turns from this rotation, so it has to follow the course.
            rotation = Rotations.Look(course);
            position += course.Normalized() * way;
            seconds += stepSeconds;
            distance += way;
        }
        // Reached on touching the water, on running out of steps, or at once when the start is
        // already at the point; the last gives just the delay and no distance.
        return (seconds, distance);
    }

    protected override void OnUpdate()
    {
        foreach (var rocket in World.Each<RocketProjectileTag, ShootAttachedData>())
        {
            var weapon = World.Get<SourceData>(rocket).WeaponSource;
            if (World.TryGet(weapon, out RocketLaunchData launch))
                Initialize(rocket, weapon, launch);
            else
                World.Discard(rocket, "its launcher is gone");
        }
    }

    void Initialize(Entity rocket, Entity weapon, in RocketLaunchData launch)
    {
        // The start is set first, because AimAtTarget and Announce read the position again from
        // the component.
        ref var pose = ref World.Get<TransformData>(rocket);
        pose.Position = launch.StartFrom(pose);

        bool isHeavy = World.TryGet(weapon, out HeavyRocketData heavy);
        if ((isHeavy ? AimAtPlace(rocket, heavy) : AimAtTarget(rocket)) is not { } aim)
        {
            World.DiscardUnreadable(rocket);
            return;
        }

        uint id = World.Get<GameEntityId>(rocket).Id;
        var way = aim - pose.Position;
        World.Launch(rocket, World.Get<SpeedData>(rocket).Speed);
        // The magnitude is the distance along the water, without the height: a way of (30, 5, 40)
        // gives 50.
        World.Get<ProjectileDirectionData>(rocket) = Homing.InitialSteering(id, pose.Position, aim, magnitude: way.XZ().Length());
        World.Get<ProjectileTrajectoryTargetData>(rocket) = new ProjectileTrajectoryTargetData
        {
            Position = aim,
            Direction = way.Normalized(),
            HasTarget = !World.Get<ProjectileTrajectorySourceTargetData>(rocket).Target.IsNull,
        };

        if (isHeavy && World.Has<RealTag>(rocket))
            Announce(rocket);
        _SignalBus.FireSignal(new SpawnRocketProjectileSignal(id, launch.LaunchType, RemainingDelay(rocket)));
    }

    /// <summary>
    /// Only x and z come from the message; the height is the weapon's own. Null means an unreadable
    /// or unreasonable place, for which the rocket is discarded.
    /// </summary>
    Vector3? AimAtPlace(Entity rocket, HeavyRocketData heavy)
    {
        if (!World.Get<ShootAttachedData>(rocket).AttachedData.TryDecode(out HeavyRocketShootAttachedData shot))
            return null;

        var aim = new Vector3(shot.TargetPosition.x, heavy.DetonationHeight, shot.TargetPosition.z);
        return aim.IsWithinReason() ? aim : null;
    }

    /// <summary>
    /// Null only for an unreadable message. An id that finds nothing is no error: the rocket then
    /// aims at a point straight ahead.
    /// </summary>
    Vector3? AimAtTarget(Entity rocket)
    {
        if (!World.Get<ShootAttachedData>(rocket).AttachedData.TryDecode(out RocketShootAttachedData shot)
            || !float.IsFinite(shot.OffsetFraction))
            return null;

        var chased = World.FindTarget(shot.TargetId, shot.OffsetFraction);
        World.Get<ProjectileTrajectorySourceTargetData>(rocket) = chased;
        if (chased.Target.IsNull)
        {
            var pose = World.Get<TransformData>(rocket);
            return Homing.Ahead(pose.Position, pose.Forward);
        }

        // Only a rocket at this player's own main pawn is registered, with the fraction of its
        // damage cut off: 99.9 counts as 99.
        bool isAtPlayer = World.TryGetSingleton(out LocalPlayerData player) && shot.TargetId.GetShortPlayerId() == player.ShortPlayerId;
        if (isAtPlayer && World.Has<MainPawnTag>(chased.Target))
            _PredictedDamageToLocalSystem.RegisterDamage(World.Get<GameEntityId>(rocket).Id, (int)World.Get<DamageData>(rocket).Damage);
        // The first aim is the target's own position; CalculateRocketTrajectoryTargetSystem later
        // puts in the point on the aim rail.
        return World.Get<TransformData>(chased.Target).Position;
    }

    /// <summary>Negative for a shot that arrives later than its launch delay lasts.</summary>
    float RemainingDelay(Entity rocket)
    {
        int shotAt = World.Get<ProjectileShootTimestamp>(rocket).ShootTimestamp;
        // A delay of 10 ticks at an age of 4 leaves 6 ticks; at an age of 15 it gives minus 5.
        int age = Maths.TicksBetween(shotAt, World.Get<TargetTimestampData>(rocket).Timestamp);
        return (World.Get<ProjectileDelayMovementData>(rocket).DelayTicks - age).TicksToSeconds();
    }

    /// <summary>Lists a heavy rocket with its ship, whose player sees where and when it will come down.</summary>
    void Announce(Entity rocket)
    {
        if (World.TryGetBuffer<LaunchedHeavyRocketElement>(World.Get<SourceData>(rocket).Source, out var launched))
            launched.Add(new LaunchedHeavyRocketElement { Value = rocket });

        var pose = World.Get<TransformData>(rocket);
        float delay = World.Get<ProjectileDelayMovementData>(rocket).DelayTicks.TicksToSeconds();
        ref var target = ref World.Get<ProjectileTrajectoryTargetData>(rocket);
        (target.FlyTime, target.FlyDistance) = CalculateRocketMovement(
            World.Get<ProjectileDirectionData>(rocket), World.Get<ProjectileTrajectoryCurveData>(rocket), pose.Position, pose.Rotation,
            target.Position, World.Get<SpeedData>(rocket).Speed, delay, EstimateStep);
        // Keeps the whole time, delay included, since the simulation counts FlyTime down.
        target.InitialFlyTime = target.FlyTime;
    }
}
