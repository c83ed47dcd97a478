using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Guided;

/// <summary>What rockets, torpedoes and hunting mines do alike.</summary>
static class Homing
{
    /// <summary>Metres ahead of itself at which a projectile without a target aims.</summary>
    const float BlindReach = 50;

    /// <summary>The height at which a torpedo without a target runs, and the lowest at which it aims.</summary>
    const float BlindHeight = -1, MinAimHeight = -0.5f;

    /// <summary>Metres of flight from which the weave has its full width.</summary>
    const float FullWeaveDistance = 100;

    const float NoiseRange = 100;

    static readonly Query _Targets = Query.All<GameEntityId, HitableTag, TransformData>();

    /// <summary>The target with this id, if any, and the point at a share of its aim rail.</summary>
    public static ProjectileTrajectorySourceTargetData FindTarget(this World world, uint targetId, float railShare)
    {
        var target = world.FindAmong(_Targets, targetId);
        var offset = world.TryGet(target, out AimRailData rail) ? rail.GetPoint(world, Maths.Clamp01(railShare)) : Vector3.Zero;
        return new ProjectileTrajectorySourceTargetData { Target = target, Offset = offset };
    }

    /// <summary>The aim point in the world, while the target lives.</summary>
    public static bool TryGetAim(this World world, in ProjectileTrajectorySourceTargetData chased, out Vector3 aim)
    {
        bool lives = world.Has<WorldMatrix>(chased.Target) && !world.Has<DeadTag>(chased.Target);
        aim = lives ? world.Get<WorldMatrix>(chased.Target).TransformPoint(chased.Offset) : Vector3.Zero;
        return lives;
    }

    public static Vector3 Ahead(Vector3 position, Vector3 direction) => position + direction * BlindReach;

    public static Vector3 AheadInWater(Vector3 position, Vector3 direction) => Ahead(position, direction).WithY(BlindHeight);

    /// <summary>Torpedoes and mines keep near the surface, but go down after a dived submarine: they would only circle above it.</summary>
    public static Vector3 AimInWater(this World world, Entity target, Vector3 aim) =>
        world.IsUnderWater(target) ? aim : aim.WithY(Maths.AtLeast(aim.Y, MinAimHeight));

    /// <summary>The steering at the start of a flight. Its weave follows from the id, so every client sees the same.</summary>
    public static ProjectileDirectionData InitialSteering(uint projectileId, Vector3 start, Vector3 aim, float magnitude) => new()
    {
        NoiseScale = new XorShiftRandom(projectileId).NextFloat() * NoiseRange,
        InitialMagnitude = magnitude,
        InitialHeight = start.Y,
        OffsetScale = MathF.Min(Vector3.Distance(start, aim), FullWeaveDistance) / FullWeaveDistance,
    };

    /// <summary>Returns the share of full speed that the motor gives now, and then runs the motor on by these seconds.</summary>
    public static float RunMotor(ref ProjectileDirectionData flight, in ProjectileTrajectoryCurveData curves, float seconds)
    {
        float share = curves.SpeedCurve.CubicCurve(flight.LifeTime / curves.AccelerationTime).Y;
        flight.LifeTime += seconds;
        return share;
    }

    /// <summary>Above the water gravity bends the course of a torpedo, but leaves its speed alone.</summary>
    public static Vector3 FallingCourse(in SimulationStepData step, Vector3 gravity) =>
        (step.Velocity + gravity * step.MovementSeconds).Normalized();

    public static void Move(ref SimulationStepData step, Vector3 course, float speed)
    {
        step.Velocity = course * speed;
        step.Position += step.Velocity * step.MovementSeconds;
    }

    public static void DiscardUnreadable(this World world, Entity projectile) => world.Discard(projectile, "its aim cannot be read");
}
