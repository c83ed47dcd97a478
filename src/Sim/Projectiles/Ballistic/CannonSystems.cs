using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Ballistic;

/// <summary>Gives a new shell or jet of flame its speed.</summary>
public sealed class InitializeCannonBulletSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var shell in World.Each<CannonProjectileTag, ShootAttachedData>())
            World.Launch(shell, World.Get<SpeedData>(shell).Speed);
    }
}

/// <summary>Shells fall under their share of gravity; nothing slows or steers them.</summary>
public sealed class CannonBulletPhysicMovementSimulationSystem : EntitySystem
{
    static readonly Query _Shells = FlightExtensions.Flying.And<CannonProjectileTag, CannonGravityFactor>();

    protected override void OnUpdate()
    {
        foreach (var shell in World.Each(_Shells))
        {
            var pull = World.Bodies.Gravity * World.Column<CannonGravityFactor>()[shell].Value;
            var steps = World.StepsOf(shell);
            foreach (ref var step in steps.Fly())
                step.Fall(pull);

            // Shells are many: only the last step of a frame is ever seen, so only that one is turned.
            int last = steps.Count - 1;
            if (last >= 0)
                steps.OutcomeOf(last).Rotation = Rotations.Look(steps.StartOf(last).Velocity);
        }
    }
}
