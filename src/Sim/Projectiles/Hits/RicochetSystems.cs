using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Hits;

/// <summary>Publishes the settings of ricochets. No hit is resolved before that.</summary>
public sealed class RicochetInfoSystem : EntitySystem, IDependent
{
    [Dependency] readonly RicochetInfoConfig _Config = null!;

    public void OnInjected() => World.SetSingleton(new RicochetInfoData
    {
        MaxAngleDeviation = _Config.MaxAngleDeviation,
        MaxAngleDecelerationFactor = _Config.MaxAngleDecelerationFactor,
        MinRandomDecelerationFactor = _Config.MinRandomDecelerationFactor,
        MaxRandomDecelerationFactor = _Config.MaxRandomDecelerationFactor,
    });
}

/// <summary>Lets a shell that has glanced off fly on, harmless, for the players to see.</summary>
public sealed class RicochetSpawnSystem : EntitySystem
{
    const float LifeSeconds = 10;

    /// <summary>Metres from the hull at which it starts, so that it does not strike the same plate again.</summary>
    const float Clearance = 1;

    protected override void OnUpdate()
    {
        foreach (var hit in World.Each<RicochetData, HitData>())
        {
            World.Disable<RicochetData>(hit);
            var ricochet = World.Get<RicochetData>(hit);
            // A guided projectile has lost its aim with the hit, and ends there.
            if (World.TryGet(ricochet.WeaponSource, out FiredProjectileData fired) && World.Has<CannonGravityFactor>(fired.ProjectileEntity)
                && World.Has<TeamData>(ricochet.Source) && ricochet.Velocity != Vector3.Zero)
                Spawn(ricochet, fired, World.Get<HitData>(hit).HitPosition);
        }
    }

    void Spawn(in RicochetData ricochet, in FiredProjectileData fired, Vector3 impact)
    {
        var shell = Later.Instantiate(fired.ProjectileEntity);
        Later.Place(shell, impact + ricochet.Velocity.Normalized() * Clearance, Rotations.Look(ricochet.Velocity));
        Later.Add<FakeTag>(shell);
        Later.Add<RealTag>(shell);
        Later.Add<RicochetTag>(shell);
        Later.Add(shell, new ProjectilePairData { RealProjectile = shell });
        Later.Remove<ShootAttachedData>(shell);
        Later.Set(shell, new VelocityData { Velocity = ricochet.Velocity });
        Later.Set(shell, new SourceData { Source = ricochet.Source, WeaponSource = ricochet.WeaponSource });
        Later.Set(shell, World.Get<TeamData>(ricochet.Source));
        Later.Set(shell, new GameEntityId { Id = ricochet.ProjectileId });
        Later.Set(shell, new ProjectileSplashDetectionData
        {
            SplashDetectionRadius = fired.DetectionRadius,
            SplashType = fired.DetectionHitType,
        });

        int now = World.Singleton<ServerTime>().ServerTimestamp;
        Later.Set(shell, new ProjectileShootTimestamp { ShootTimestamp = now });
        Later.Set(shell, new CurrentTimestampData { Timestamp = now });
        Later.Set(shell, new TargetTimestampData { Timestamp = now });
        Later.Set(shell, new LifeTimeData { LifeTime = LifeSeconds });
    }
}
