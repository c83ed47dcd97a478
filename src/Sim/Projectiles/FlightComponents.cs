using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles;

/// <summary>Server time of the shot. All ticks and timestamps of projectiles are milliseconds.</summary>
public struct ProjectileShootTimestamp : IComponent
{
    public int ShootTimestamp;
}

/// <summary>Server time up to which the projectile has been simulated.</summary>
public struct CurrentTimestampData : IComponent
{
    public int Timestamp;
}

/// <summary>Server time up to which it is to be simulated.</summary>
public struct TargetTimestampData : IComponent
{
    public int Timestamp;
}

/// <summary>The lag that a new projectile has to make up.</summary>
public struct CompensateProjectileLagData : IComponent
{
    public int CompensateTickValue;
}

/// <summary>The projectile's age.</summary>
public struct ExistenceTime : IComponent
{
    public int ExistenceTimeTicks;
}

/// <summary>Seconds that the virtual twin flies ahead, and the longest step of the simulation.</summary>
public struct ProjectileTimings : IComponent
{
    public float VirtualOffset;
    public float MaxDeltaTime;
}

/// <summary>Time after the shot for which the projectile stays in its launcher.</summary>
public struct ProjectileDelayMovementData : IComponent
{
    public int DelayTicks;
}

/// <summary>One step of a projectile's flight.</summary>
public struct SimulationStepData
{
    public Vector3 Position;
    public Quaternion Rotation;
    public Vector3 Velocity;
    public int DeltaTicks;

    /// <summary>The part of the step in which the projectile moved.</summary>
    public int MovementDeltaTicks;

    /// <summary>The projectile's age at the end of the step.</summary>
    public int ExistenceTimeTicks;

    public bool UnderWater;
    public Vector3 WaterEntrancePoint;
    public Vector3 WaterEntranceNormal;

    public readonly float MovementSeconds => MovementDeltaTicks.TicksToSeconds();

    /// <summary>Free fall, exact for a step of any length: a shell comes down where its gun was laid, at every frame rate.</summary>
    public void Fall(Vector3 pull)
    {
        float seconds = MovementSeconds;
        Position += (Velocity + pull * (seconds / 2)) * seconds;
        Velocity += pull * seconds;
    }
}

/// <summary>A step to simulate in this frame.</summary>
public struct SimulationStepInput
{
    public SimulationStepData Data;
}

/// <summary>The result of one step.</summary>
public struct SimulationStepOutput
{
    public SimulationStepData Data;
}

/// <summary>The projectile's steps in this frame, and the last of them whose result counts.</summary>
public struct SimulationResultData : IComponent
{
    public int ResultStepIndex;

    internal FlightLog? Log;
    internal int FirstStep, PlannedSteps, FlownSteps;
}

/// <summary>The flight ends in this frame with this hit, unless an earlier one is still found.</summary>
public struct ProjectileEndData : IComponent
{
    public HitData Hit;
}

/// <summary>Whether and where the projectile has entered the water.</summary>
public struct OceanInteractionData : IComponent
{
    public bool UnderWater;
    public Vector3 WaterEntrancePoint;
    public Vector3 WaterEntranceNormal;
}

/// <summary>How deep the projectile may go under the surface.</summary>
public struct MaxWaterDiveData : IComponent
{
    public float Value;
}

/// <summary>The share of gravity that pulls on the projectile.</summary>
public struct CannonGravityFactor : IComponent
{
    public float Value;
}

/// <summary>The pose of the muzzle at the shot.</summary>
public struct ProjectileSpawnTransformData : IComponent
{
    public Vector3 Position;
    public Quaternion Rotation;
}

/// <summary>Where a projectile ended; outlives it so that its view can finish.</summary>
public struct ProjectileDestroyTransformData : ICleanup
{
    public Vector3 Position;
}

/// <summary>The two copies of one projectile.</summary>
public struct ProjectilePairData : IComponent
{
    public Entity RealProjectile;
    public Entity VirtualProjectile;
}

/// <summary>The part of the shot message that depends on the kind; disabled once it has been read.</summary>
public struct ShootAttachedData : IComponent, IEnableable
{
    public byte[]? AttachedData;
}

/// <summary>The proximity fuse.</summary>
public struct ProjectileSplashDetectionData : IComponent
{
    public float SplashDetectionRadius;
    public RadiusDetectionHitType SplashType;
}

/// <summary>Splash damage is full within the smaller radius and gone at the larger.</summary>
public struct SplashData : IComponent
{
    public float SplashMinRadius;
    public float SplashMaxRadius;
}

/// <summary>A bomb's fall, worked out once at its release.</summary>
public struct AirbombInitialData : IComponent
{
    public Vector3 InitialVelocity;
    public float InitialFlyTime;
    public Vector3 PredictedTargetPosition;
}
