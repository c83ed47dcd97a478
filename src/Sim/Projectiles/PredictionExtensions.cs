using Zeph.Projectiles.Guided;

namespace Zeph.Projectiles;

/// <summary>Predicts where a target will have moved to when a slow projectile arrives.</summary>
public static class PredictionExtensions
{
    const float AimHeight = 1.2f;

    /// <summary>The flight time depends on where the target will be, and that on the flight time, so each round gets closer.</summary>
    const int Rounds = 3;

    /// <summary>Where a target in steady motion will be when a rocket that is fired now arrives.</summary>
    public static Vector3 GetPrediction(this World world, Entity target, Entity launcher)
    {
        var position = world.PositionOf(target);
        var velocity = world.VelocityOf(target);
        var meeting = position;
        for (int round = 0; round < Rounds; round++)
            meeting = position + velocity * world.RocketSecondsTo(meeting, launcher);
        return meeting.WithY(AimHeight);
    }

    /// <summary>Seconds from the shot to the burst of a heavy rocket over a place.</summary>
    public static float RocketSecondsTo(this World world, Vector3 place, Entity launcher)
    {
        if (!world.TryGetBuffer<ShootPivotElement>(launcher, out var muzzles) || muzzles.IsEmpty)
            return 0;

        var muzzle = world.Get<WorldMatrix>(muzzles[0].Entity).Pose;
        var start = world.Get<RocketLaunchData>(launcher).StartFrom(muzzle);
        var aim = place.WithY(world.Get<HeavyRocketData>(launcher).DetonationHeight);
        var rocket = world.Get<FiredProjectileData>(launcher).ProjectileEntity;
        var flight = Homing.InitialSteering(projectileId: 0, start, aim, magnitude: (aim - start).XZ().Length());
        float delay = world.Get<ProjectileDelayMovementData>(launcher).DelayTicks.TicksToSeconds();
        return InitializeRocketSystem.CalculateRocketMovement(
            flight, world.Get<ProjectileTrajectoryCurveData>(rocket), start, muzzle.Rotation, aim,
            world.Get<SpeedData>(rocket).Speed, delay, InitializeRocketSystem.EstimateStep).Seconds;
    }

    /// <summary>Whether a heavy rocket on its way will hurt this enemy, should she keep her course and speed.</summary>
    public static bool WillBlast(this World world, Entity rocket, Entity enemy)
    {
        if (!world.TryGet(rocket, out ProjectileTrajectoryTargetData goal) || goal.InitialFlyTime <= 0
            || !world.TryGet(rocket, out SplashData blast) || !world.AreEnemies(rocket, enemy) || !world.IsLiving(enemy))
            return false;

        var drift = world.VelocityOf(enemy).WithY(0) * Maths.AtLeast(goal.FlyTime, 0);
        world.TryGet(enemy, out AimRailData hull);
        var burst = world.Get<WorldMatrix>(enemy).InverseTransformPoint(goal.Position - drift) - hull.LocalMidPoint;
        burst.Z -= Maths.Clamp(burst.Z, -hull.Length / 2, hull.Length / 2);
        return burst.Length() < blast.SplashMaxRadius;
    }

    /// <summary>Where a target in steady motion will meet a torpedo that now leaves its tubes and runs straight.</summary>
    /// <returns>Null for a target that outruns it.</returns>
    public static Vector3? GetTorpedoPrediction(this World world, Entity target, Entity tubes)
    {
        var torpedo = world.Get<FiredProjectileData>(tubes).ProjectileEntity;
        float speed = world.Get<SpeedData>(torpedo).Speed;
        float start = world.Get<ProjectileTrajectoryCurveData>(torpedo).SecondsLostAtStart;

        var position = world.PositionOf(target);
        var velocity = world.VelocityOf(target).WithY(0);
        var way = (position - world.PositionOf(tubes)).WithY(0) + velocity * start;
        return SecondsToMeet(way, velocity, speed) is { } run ? position + velocity * (start + run) : null;
    }

    /// <summary>Seconds until something with this speed has caught up with a target that is now this far off.</summary>
    /// <returns>Null if it never does.</returns>
    static float? SecondsToMeet(Vector3 way, Vector3 velocity, float speed)
    {
        float closing = speed * speed - velocity.LengthSquared(), opening = Vector3.Dot(way, velocity);
        return closing > 0 ? (opening + MathF.Sqrt(opening * opening + closing * way.LengthSquared())) / closing : null;
    }
}
