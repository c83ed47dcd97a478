using Quill.Protocol.Messages;
using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Guided;

/// <summary>Gives a new guided torpedo its target.</summary>
public sealed class InitializeTorpedoSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var torpedo in World.Each<TorpedoProjectileTag, ShootAttachedData>())
        {
            if (World.Get<ShootAttachedData>(torpedo).AttachedData.TryDecode(out TorpedoShootAttachedData shot)
                && float.IsFinite(shot.OffsetFraction))
                Initialize(torpedo, World.FindTarget(shot.TargetId, shot.OffsetFraction));
            else
                World.DiscardUnreadable(torpedo);
        }
    }

    void Initialize(Entity torpedo, ProjectileTrajectorySourceTargetData chased)
    {
        var pose = World.Get<TransformData>(torpedo);
        bool hasTarget = World.TryGet(chased.Target, out TransformData target);
        var aim = hasTarget ? World.AimInWater(chased.Target, target.Position) : Homing.AheadInWater(pose.Position, pose.Forward);
        var way = aim - pose.Position;

        World.Launch(torpedo, World.Get<SpeedData>(torpedo).Speed);
        World.Get<ProjectileTrajectorySourceTargetData>(torpedo) = chased;
        World.Get<ProjectileTrajectoryTargetData>(torpedo) = new() { Position = aim, Direction = way.Normalized(), HasTarget = hasTarget };
        // With the squared distance a torpedo runs at the end of its curves from the start, which is what they are tuned for.
        World.Get<ProjectileDirectionData>(torpedo) =
            Homing.InitialSteering(World.Get<GameEntityId>(torpedo).Id, pose.Position, aim, magnitude: way.XZ().LengthSquared());
    }
}

/// <summary>Keeps a torpedo's aim point on its target. When the target dies, the torpedo holds its last course.</summary>
public sealed class CalculateTorpedoTrajectoryTargetSystem : EntitySystem
{
    /// <summary>Metres along the water from its aim point within which a torpedo must have struck.</summary>
    const float Reached = 1;

    protected override void OnUpdate()
    {
        foreach (var torpedo in World.Each<TorpedoProjectileTag, ProjectileTrajectorySourceTargetData>())
        {
            var pose = World.Get<TransformData>(torpedo);
            ref var target = ref World.Get<ProjectileTrajectoryTargetData>(torpedo);
            ref var chased = ref World.Get<ProjectileTrajectorySourceTargetData>(torpedo);
            target.HasTarget = World.TryGetAim(chased, out var aim);
            if (!target.HasTarget)
            {
                target.Position = Homing.AheadInWater(pose.Position, target.Direction);
                continue;
            }

            target.Direction = pose.Forward;
            target.Position = World.AimInWater(chased.Target, aim);

            // The ends of some hulls rise clear of the water. Below one, a torpedo would circle until it runs out.
            if (Vector2.Distance(aim.XZ(), pose.Position.XZ()) < Reached && World.TryGet(chased.Target, out AimRailData rail))
                chased.Offset = rail.LocalMidPoint;
        }
    }
}

/// <summary>A guided torpedo falls into the water and steers there as a rocket does.</summary>
public sealed class TorpedoPhysicMovementSimulationSystem : EntitySystem
{
    static readonly Query _Torpedoes = FlightExtensions.Flying.And<TorpedoProjectileTag>();

    protected override void OnUpdate()
    {
        var flights = World.Column<ProjectileDirectionData>();
        var shapes = World.Column<ProjectileTrajectoryCurveData>();
        var targets = World.Column<ProjectileTrajectoryTargetData>();
        var speeds = World.Column<SpeedData>();
        foreach (var torpedo in World.Each(_Torpedoes))
        {
            ref var flight = ref flights[torpedo];
            ref readonly var curves = ref shapes[torpedo];
            var aim = targets[torpedo].Position;
            float speed = speeds[torpedo].Speed;
            foreach (ref var step in World.StepsOf(torpedo).Fly())
            {
                float seconds = step.MovementSeconds;
                var course = step.Position.Y > 0
                    ? Homing.FallingCourse(step, World.Bodies.Gravity)
                    : TrajectoryExtension.GetCurveTrajectorySteerDirection(
                        ref flight, curves, step.Position, aim, step.Rotation, speed, seconds);
                step.Rotation = Rotations.Look(course);
                Homing.Move(ref step, course.Normalized(), speed * Homing.RunMotor(ref flight, curves, seconds));
            }
        }
    }
}
