/*
 * Runs the torpedoes of a spread along fixed lines instead of after a target. The first system
 * decodes and checks the line and stores it in UnguidedTorpedoDirectionData; the second reads it
 * for each flight, lets the torpedo fall while above the water and then steers it onto the line.
 * Of the steering state only the motor's age is used here.
 */
using Quill.Protocol.Messages;
using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Guided;

/// <summary>Gives a new torpedo of a spread the line along which it is to run.</summary>
public sealed class InitializeUnguidedTorpedoSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var torpedo in World.Each<UnguidedTorpedoProjectileTag, ShootAttachedData>())
        {
            if (LineOf(torpedo) is not { } line)
            {
                World.DiscardUnreadable(torpedo);
                continue;
            }

            var start = World.Get<TransformData>(torpedo).Position;
            World.Launch(torpedo, World.Get<SpeedData>(torpedo).Speed);
            World.Get<UnguidedTorpedoDirectionData>(torpedo) = line;
            uint id = World.Get<GameEntityId>(torpedo).Id;
            // Start and aim are the same point, so the distance and with it the weave's scale are
            // 0.
            World.Get<ProjectileDirectionData>(torpedo) = Homing.InitialSteering(id, start, start, magnitude: 0);
        }
    }

    UnguidedTorpedoDirectionData? LineOf(Entity torpedo)
    {
        if (!World.Get<ShootAttachedData>(torpedo).AttachedData.TryDecode(out UnguidedTorpedoShootAttachedData shot))
            return null;

        var line = new UnguidedTorpedoDirectionData
        {
            Direction = Vector3.Normalize(shot.Direction),
            RootPosition = shot.RootPosition,
            RootOffset = shot.RootOffset,
            TrajectoryHeight = shot.Height,
        };
        // The origin combines all the decoded values, so one check covers them. A zero direction
        // normalizes to NaN, which spreads into the origin; one so long that its length overflows
        // normalizes to zero, hence the second test.
        var origin = (line.RootPosition + line.Direction * line.RootOffset).WithY(line.TrajectoryHeight);
        return origin.IsWithinReason() && line.Direction != Vector3.Zero ? line : null;
    }
}

/// <summary>A torpedo of a spread falls level into the water, joins its line and runs along it.</summary>
public sealed class UnguidedTorpedoPhysicMovementSimulationSystem : EntitySystem
{
    static readonly Query _Torpedoes = FlightExtensions.Flying.And<UnguidedTorpedoProjectileTag>();

    protected override void OnUpdate()
    {
        var flights = World.Column<ProjectileDirectionData>();
        var shapes = World.Column<ProjectileTrajectoryCurveData>();
        var lines = World.Column<UnguidedTorpedoDirectionData>();
        var speeds = World.Column<SpeedData>();
        foreach (var torpedo in World.Each(_Torpedoes))
        {
            ref var flight = ref flights[torpedo];
            ref readonly var curves = ref shapes[torpedo];
            float speed = speeds[torpedo].Speed;
            var line = lines[torpedo];
            // Sets the origin back by the way covered in PeekTime at full speed: 5 m at 20 m/s and
            // 0.25 seconds. It does not change during the flight's steps, so it is worked out
            // once.
            var origin = (line.RootPosition + line.Direction * (line.RootOffset - speed * curves.PeekTime)).WithY(line.TrajectoryHeight);
            foreach (ref var step in World.StepsOf(torpedo).Fly())
            {
                float seconds = step.MovementSeconds;
                // Judged before the move, so the step that breaks the surface is still a fall to
                // its end. A height of exactly 0 counts as water.
                bool isFalling = step.Position.Y > 0;
                var course = isFalling
                    ? Homing.FallingCourse(step, World.Bodies.Gravity)
                    : TrajectoryExtension.GetRayTrajectorySteerDirection(
                        curves, step.Position, step.Rotation, origin, line.Direction, speed, seconds);
                // In the air only the level part of the course turns the body, while the velocity
                // still points downward.
                step.Rotation = Rotations.Look(isFalling ? course.WithY(0) : course);
                // The motor runs during the fall too, so the speed curve starts at the launch and
                // not at the splash.
                Homing.Move(ref step, course.Normalized(), speed * Homing.RunMotor(ref flight, curves, seconds));
            }
        }
    }
}
