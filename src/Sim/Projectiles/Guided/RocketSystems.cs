/*
 * Flies rockets with two systems that share ProjectileTrajectoryTargetData. The first writes the
 * aim point and the target's velocity; the second reads them for each step, steers, runs the motor
 * and moves the rocket by the result.
 */
using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Guided;

/// <summary>Keeps a rocket's aim point on its target. When the target dies, the rocket flies on to the last point.</summary>
public sealed class CalculateRocketTrajectoryTargetSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var rocket in World.Each<RocketProjectileTag, ProjectileTrajectorySourceTargetData>())
        {
            var chased = World.Get<ProjectileTrajectorySourceTargetData>(rocket);
            ref var target = ref World.Get<ProjectileTrajectoryTargetData>(rocket);
            target.HasTarget = World.TryGetAim(chased, out var aim);
            // Position is left alone without a living target, which also preserves the map point
            // of a heavy rocket, as that chases no entity.
            if (target.HasTarget)
                target.Position = aim;
            target.Velocity = World.TryGet(chased.Target, out VelocityData motion) ? motion.Velocity : Vector3.Zero;
        }
    }
}

/// <summary>Rockets climb, weave and speed up along their curves, and lead a target that moves.</summary>
public sealed class RocketPhysicMovementSimulationSystem : EntitySystem
{
    static readonly Query _Rockets = FlightExtensions.Flying.And<RocketProjectileTag>();

    protected override void OnUpdate()
    {
        var flights = World.Column<ProjectileDirectionData>();
        var shapes = World.Column<ProjectileTrajectoryCurveData>();
        var targets = World.Column<ProjectileTrajectoryTargetData>();
        var speeds = World.Column<SpeedData>();
        foreach (var rocket in World.Each(_Rockets))
        {
            ref var flight = ref flights[rocket];
            ref var target = ref targets[rocket];
            ref readonly var curves = ref shapes[rocket];
            float speed = speeds[rocket].Speed;
            float lead = target.HasTarget ? World.Column<PredictionData>()[rocket].PredictionForce : 0;
            foreach (ref var step in World.StepsOf(rocket).Fly())
            {
                float seconds = step.MovementSeconds;
                var aim = target.Position;
                // Distance over speed is the time still to fly. From 200 m at 100 m/s with a force
                // of 0.5, the rocket aims one second ahead of the target's motion; the lead
                // shrinks as it closes in.
                if (lead > 0)
                    aim += target.Velocity * (Vector3.Distance(step.Position, target.Position) / speed * lead);

                var course = TrajectoryExtension
                    .GetCurveTrajectorySteerDirection(ref flight, curves, step.Position, aim, step.Rotation, speed, seconds).Normalized();
                // A step without movement time keeps its rotation, though Move still sets the
                // velocity.
                if (seconds > 0)
                    step.Rotation = Rotations.Look(course);
                Homing.Move(ref step, course, speed * Homing.RunMotor(ref flight, curves, seconds));
                // Uses the whole step, not just its movement time, because the estimate includes
                // the launch delay. Rockets without an estimate start at 0 and go negative.
                target.FlyTime -= step.DeltaTicks.TicksToSeconds();
            }
        }
    }
}
