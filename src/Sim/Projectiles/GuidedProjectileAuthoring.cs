/*
 * Bakes the tuning and the components that guided projectiles and mines need. Each Bake calls its
 * base first, then adds the tag that picks its systems and blank state for them. That state has to
 * be baked even though it is blank, because the initializing systems write it through references
 * to existing components. Mines share the target data but derive from the plain base, so they get
 * no curves or steering state here.
 */
namespace Zeph.Projectiles;

/// <summary>A projectile that follows curves.</summary>
public abstract class GuidedProjectileAuthoring : BaseProjectileAuthoring
{
    public float MinRotationSpeedDamping = 2.5f;
    public float MaxRotationSpeedDamping = 10;
    public float AggressiveAngleDamping = 100;
    public float AggressiveDampingDistance = 10;
    public float PeekTime = 0.25f;
    public CubicCurveData SpeedCurve;
    /// <summary>
    /// The motor divides a projectile's age by this to find its place on SpeedCurve, so it must be
    /// above 0. With 2 seconds, an age of 0.5 reads the curve at 0.25.
    /// </summary>
    public float AccelerationTime = 2;
    public CubicCurveData HeightCurve;
    public float HeightScale = 20;

    /// <summary>Unless a kind says otherwise it stays under water.</summary>
    public Vector2 HeightCorridor = new(-1000, -0.1f);

    public CubicCurveData OffsetCurve;
    public float OffsetScale = 20;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<ProjectileDirectionData>();
        baker.Add(new ProjectileTrajectoryCurveData
        {
            HeightCurveData = HeightCurve,
            OffsetCurveData = OffsetCurve,
            SpeedCurve = SpeedCurve,
            AccelerationTime = AccelerationTime,
            HeightScale = HeightScale,
            OffsetScale = OffsetScale,
            MinRotationSpeedDamping = MinRotationSpeedDamping,
            MaxRotationSpeedDamping = MaxRotationSpeedDamping,
            AggressiveAngleDamping = AggressiveAngleDamping,
            AggressiveDampingDistance = AggressiveDampingDistance,
            PeekTime = PeekTime,
            HeightCorridor = HeightCorridor,
        });
    }
}

public sealed class RocketProjectileAuthoring : GuidedProjectileAuthoring
{
    public Vector2 InitialMagnitudeCorridor = new(50, 300);
    public float PredictionForce = 0.5f;

    /// <summary>
    /// Runs after the base's field initializers and replaces the underwater corridor, whose top of
    /// -0.1 does not suit a flight through the air.
    /// </summary>
    public RocketProjectileAuthoring() => HeightCorridor = new Vector2(-100, 10000);

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        // Writes into the component that the base has just added, so it cannot come before
        // base.Bake. The other guided kinds leave this corridor at zero.
        baker.World.Get<ProjectileTrajectoryCurveData>(baker.Entity).InitialMagnitudeCorridor = InitialMagnitudeCorridor;
        // At 0 a rocket aims where its target is now; at 1 it leads by the full time to reach it
        // at its set speed.
        baker.Add(new PredictionData { PredictionForce = PredictionForce });
        baker.Add<RocketProjectileTag>();
        baker.Add<ProjectileViewData>();
        baker.Add<ProjectileWaterCollisionTag>();
        baker.Add<ProjectileTrajectoryTargetData>();
        baker.Add<ProjectileTrajectorySourceTargetData>();
    }
}

/// <summary>A guided torpedo.</summary>
public sealed class TorpedoProjectileAuthoring : GuidedProjectileAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<TorpedoProjectileTag>();
        baker.Add<ProjectileTrajectoryTargetData>();
        baker.Add<ProjectileTrajectorySourceTargetData>();
    }
}

/// <summary>A torpedo of a spread.</summary>
public sealed class UnguidedTorpedoProjectileAuthoring : GuidedProjectileAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<UnguidedTorpedoProjectileTag>();
        // MinRange starts at 0, and with that InitializeHitSystem counts the torpedo as armed at
        // any distance.
        baker.Add<BlockMinRangeData>();
        baker.Add<UnguidedTorpedoViewData>();
        baker.Add<UnguidedTorpedoDirectionData>();
    }
}

/// <summary>A mine, which lies in wait and may then move toward what it finds.</summary>
public sealed class NavalMineProjectileAuthoring : BaseProjectileAuthoring
{
    public bool PursueTarget;

    /// <summary>Seconds from its waking to its burst.</summary>
    public float CreateHitDelay = 2;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<NavalMineProjectileTag>();
        baker.Add<SearchTargetNavalMineTag>();
        baker.Add<NavalMineSyncRequestData>();
        baker.Add<ProjectileTrajectoryTargetData>();
        baker.Add<ProjectileTrajectorySourceTargetData>();
        baker.Add<NavalMineActivatedTag>();
        // Disable needs the tag to be present, so it is added first. The mine starts with both
        // tags in place but switched off, and can change state by enabling them.
        baker.Disable<NavalMineActivatedTag>();
        baker.Add<DelayCastingHitTag>();
        baker.Disable<DelayCastingHitTag>();
        baker.Add(new DelayCastingHitData { OriginDelay = CreateHitDelay });
        // Decided once at baking; without this tag the mine is not marked as one that pursues.
        if (PursueTarget)
            baker.Add<NavalMinePursueTargetTag>();
    }
}
