/*
 * Bakes the components that projectiles share, and the extra ones for those that can be seen or
 * shot down. Bake adds identity and lifetime itself, then leaves movement to AddFlight and
 * collision and damage to AddEffect. A derived authoring that overrides Bake must still call this
 * one, because the launch and cast systems find projectiles by these components.
 */
namespace Zeph.Projectiles;

/// <summary>What every projectile carries.</summary>
public abstract class BaseProjectileAuthoring : Authoring
{
    public uint BelongsTo = PhysicsCategoryConfig.Projectile;
    /// <summary>
    /// Rays strike only these categories, and a fuse reacts only to those of them that are also in
    /// SplashCast.
    /// </summary>
    public uint CollidesWith = PhysicsCategoryConfig.Ship;
    public float VirtualOffset = 0.5f;
    public float MaxDeltaTime = 0.05f;
    /// <summary>
    /// Cannon shells leave at this speed, but for a mortar it is only the upward part: at 35, a
    /// barrel whose direction has a Y of 0.7 fires at 50.
    /// </summary>
    public float Speed = 35;
    public float MaxWaterDive = 0.5f;

    public override void Bake(Baker baker)
    {
        baker.Add<ProjectileTag>();
        baker.Add<GameEntityId>();
        baker.Add<SourceData>();
        baker.Add<TeamData>();
        baker.Add<LifeTimeData>();
        baker.Add<TransformViewData>();
        // The launch systems for shells, mortar shells and bombs query for this, so without it
        // none of them would be given its speed.
        baker.Add<ShootAttachedData>();
        AddFlight(baker);
        AddEffect(baker);
    }

    void AddFlight(Baker baker)
    {
        baker.Add(new SpeedData { Speed = Speed });
        baker.Add(new MaxWaterDiveData { Value = MaxWaterDive });
        baker.Add(new ProjectileTimings { VirtualOffset = VirtualOffset, MaxDeltaTime = MaxDeltaTime });
        baker.Add<VelocityData>();
        baker.Add<ProjectileSpawnTransformData>();
        baker.Add<ProjectileLaunchedTag>();
        baker.Add<ProjectileDelayMovementData>();
        baker.Add<ProjectileShootTimestamp>();
        baker.Add<CurrentTimestampData>();
        baker.Add<TargetTimestampData>();
        baker.Add<CompensateProjectileLagData>();
        baker.Add<ExistenceTime>();
        baker.Add<OceanInteractionData>();
        baker.Add<SimulationResultData>();
    }

    void AddEffect(Baker baker)
    {
        baker.Add(new PhysicsCollisionData { BelongsTo = BelongsTo, CollidesWith = CollidesWith });
        baker.Add<DamageData>();
        baker.Add(new OutgoingDamageMultiplierData { DefaultMultiplier = 1, Multiplier = 1 });
        // The cast query requires this even of projectiles without a fuse; a detection radius of
        // zero means that only a direct strike counts.
        baker.Add<ProjectileSplashDetectionData>();
        baker.Add<PenetrationChanceData>();
        baker.Add<AmmoDetonationSourceData>();
        baker.AddBuffer<StatusEffectSourceData>();
    }
}

/// <summary>Projectiles can hit this object.</summary>
public sealed class HitableAuthoring : ComponentAuthoring<HitableTag>;

/// <summary>A projectile that can be seen; its object needs a collider and an aim rail.</summary>
public sealed class VisibleProjectileAuthoring : Authoring
{
    public override void Bake(Baker baker) => baker.AddVisibility();
}

/// <summary>A projectile that can be seen and shot down; its object needs a collider and an aim rail.</summary>
public sealed class DestroyableProjectileAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.AddSight();
        // CanStrike lets shots pass through anything but ground that lacks this tag. HealthData
        // below is what IsLivingEnemy looks for, so that fuses can react too.
        baker.Add<HitableTag>();
        baker.Add<HealthData>();
        baker.AddBuffer<InputDamage>();
        baker.AddBuffer<HealthChanges>();
        baker.Add(LastNetworkDamageTimestampData.None);
    }
}
