using Zeph.Projectiles.Flight;
using Zeph.Projectiles.Guided;

namespace Zeph.Projectiles.Mines;

/// <summary>Sets the fuse of a new mine. The mine keeps the slow push with which every projectile is made.</summary>
public sealed class InitializeNavalMineSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var mine in World.Each<NavalMineProjectileTag, ShootAttachedData>())
        {
            ref var fuse = ref World.Get<DelayCastingHitData>(mine);
            fuse.DelayTime = fuse.OriginDelay;
            World.Disable<ShootAttachedData>(mine);
        }
    }
}

/// <summary>Points a hunting mine at the ship that woke it, while that lives.</summary>
public sealed class CalculateNavalMineTrajectoryTargetSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var mine in World.Each<NavalMinePursueTargetTag, NavalMineActivatedTag>())
        {
            ref var target = ref World.Get<ProjectileTrajectoryTargetData>(mine);
            var chased = World.Get<ProjectileTrajectorySourceTargetData>(mine);
            target.HasTarget = World.TryGetAim(chased, out var aim);
            if (!target.HasTarget)
                continue;

            target.Position = World.AimInWater(chased.Target, aim);
            target.Direction = (target.Position - World.Get<TransformData>(mine).Position).Normalized();
        }
    }
}

/// <summary>A mine falls, sinks and waits. Once woken it rises, or swims at its target.</summary>
public sealed class NavalMineProjectilePhysicMovementSimulationSystem : EntitySystem
{
    /// <summary>The height at which a mine waits.</summary>
    public const float MinDepth = -5;

    const float RestingMargin = 0.01f;

    /// <summary>Gravity times these is the velocity under water.</summary>
    const float SinkingSeconds = 1 / 10f, RisingSeconds = -1 / 3f;

    static readonly Query _Mines = FlightExtensions.Flying.And<NavalMineProjectileTag>();

    protected override void OnUpdate()
    {
        if (!World.Any<NavalMineProjectileTag>())
            return;

        var sea = new SeaSurface(World);
        var gravity = World.Bodies.Gravity;
        foreach (var mine in World.Each(_Mines))
        {
            bool isAwake = World.IsEnabled<NavalMineActivatedTag>(mine);
            var inWater = isAwake ? AwakeVelocity(mine, gravity) : gravity * SinkingSeconds;
            foreach (ref var step in World.StepsOf(mine).Fly())
            {
                var velocity = sea.Covers(step.Position) ? inWater : step.Velocity + gravity * step.MovementSeconds;
                step.Position += step.Velocity * step.MovementSeconds;
                step.Rotation = Rotations.Look(velocity);
                bool rests = !isAwake && step.Position.Y < MinDepth + RestingMargin;
                step.Velocity = rests ? Vector3.Zero : velocity;
            }
        }
    }

    Vector3 AwakeVelocity(Entity mine, Vector3 gravity) => World.Get<ProjectileTrajectoryTargetData>(mine) is { HasTarget: true } target
        ? target.Direction * World.Get<SpeedData>(mine).Speed
        : gravity * RisingSeconds;
}
