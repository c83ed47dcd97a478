using Quill.Protocol.Messages;
using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Ballistic;

/// <summary>Gives a new bomb the speed of its aircraft, and tells the squadron when and where it will land.</summary>
public sealed class InitializeAirbombProjectileSystem : EntitySystem
{
    /// <summary>Metres a second that no aircraft reaches.</summary>
    const float AbsurdSpeed = 1000;

    protected override void OnUpdate()
    {
        foreach (var bomb in World.Each<AirbombProjectileTag, ShootAttachedData>())
        {
            if (!World.Get<ShootAttachedData>(bomb).AttachedData.TryDecode(out AirbombShootAttachedData drop)
                || MathF.Abs(drop.Speed) is not < AbsurdSpeed)
            {
                World.Discard(bomb, "its speed cannot be read");
                continue;
            }

            World.Launch(bomb, drop.Speed);
            if (World.Has<RealTag>(bomb))
                Predict(bomb);
        }
    }

    void Predict(Entity bomb)
    {
        var release = World.Get<TransformData>(bomb).Position;
        var velocity = World.Get<VelocityData>(bomb).Velocity;
        float pull = MathF.Abs(World.Bodies.Gravity.Y) * World.Get<CannonGravityFactor>(bomb).Value;
        float fall = (velocity.Y + MathF.Sqrt(2 * pull * release.Y + velocity.Y * velocity.Y)) / pull;
        // A bomb that is released under water has no fall.
        float seconds = float.IsFinite(fall) ? MathF.Max(fall, 0) : 0;
        World.Get<AirbombInitialData>(bomb) = new AirbombInitialData
        {
            InitialVelocity = velocity,
            InitialFlyTime = seconds,
            PredictedTargetPosition = (release + velocity * seconds).WithY(0),
        };

        var squadron = World.OwnerOf(World.Get<SourceData>(bomb).Source);
        if (World.TryGetBuffer<LaunchedAirbombElement>(squadron, out var falling))
            falling.Add(new LaunchedAirbombElement { Value = bomb });
    }
}
