using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Ballistic;

/// <summary>Gives a new mortar shell the speed that its charge makes.</summary>
public sealed class InitializeMortarProjectileSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var shell in World.Each<MortarProjectileTag, ShootAttachedData>())
            World.Launch(shell, Lob.SpeedAlong(World.Get<VelocityData>(shell).Velocity, climb: World.Get<SpeedData>(shell).Speed));
    }
}

/// <summary>Mortar shells and bombs fall as shells do, and then sink straight down.</summary>
public sealed class MortarProjectilePhysicMovementSimulationSystem : EntitySystem
{
    /// <summary>Gravity times this is the velocity under water.</summary>
    const float SinkingSeconds = 1 / 5f;

    static readonly Query _Falling = FlightExtensions.Flying.And<CannonGravityFactor>().Any<MortarProjectileTag, AirbombProjectileTag>();

    protected override void OnUpdate()
    {
        if (!World.Any(_Falling))
            return;

        var sea = new SeaSurface(World);
        var gravity = World.Bodies.Gravity;
        foreach (var shell in World.Each(_Falling))
        {
            var pull = gravity * World.Get<CannonGravityFactor>(shell).Value;
            foreach (ref var step in World.StepsOf(shell).Fly())
            {
                bool isUnderWater = sea.Covers(step.Position);
                step.Rotation = Rotations.Look(step.Velocity);
                step.Fall(isUnderWater ? Vector3.Zero : pull);
                if (isUnderWater)
                    step.Velocity = gravity * SinkingSeconds;
            }
        }
    }
}
