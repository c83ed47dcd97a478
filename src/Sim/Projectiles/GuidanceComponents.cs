namespace Zeph.Projectiles;

/// <summary>The shape of a guided flight.</summary>
public struct ProjectileTrajectoryCurveData : IComponent
{
    public CubicCurveData HeightCurveData;
    public CubicCurveData OffsetCurveData;

    /// <summary>Multiplies the speed over the seconds of <c>AccelerationTime</c>.</summary>
    public CubicCurveData SpeedCurve;

    public float AccelerationTime;
    public float HeightScale;
    public float OffsetScale;
    public float MinRotationSpeedDamping;
    public float MaxRotationSpeedDamping;
    public float AggressiveAngleDamping;
    public float AggressiveDampingDistance;

    /// <summary>How far the steering looks ahead.</summary>
    public float PeekTime;

    /// <summary>Lowest and highest point of the flight.</summary>
    public Vector2 HeightCorridor;

    /// <summary>Least and greatest size of the profile; rockets only.</summary>
    public Vector2 InitialMagnitudeCorridor;

    /// <summary>
    /// By how much the projectile arrives later than with its full speed from the start. The mean of a Bézier curve is that of its points.
    /// </summary>
    public readonly float SecondsLostAtStart =>
        AccelerationTime * (1 - (SpeedCurve.A.Y + SpeedCurve.B.Y + SpeedCurve.C.Y + SpeedCurve.D.Y) / 4);
}

/// <summary>The state of a guided projectile's steering.</summary>
public struct ProjectileDirectionData : IComponent
{
    public float NoiseScale;
    public float InitialMagnitude;
    public float InitialHeight;
    public float OffsetScale;
    public float LifeTime;
    public float LastPeekFraction;
}

/// <summary>The point that a projectile steers to.</summary>
public struct ProjectileTrajectoryTargetData : IComponent
{
    public Vector3 Position;
    public Vector3 Direction;
    public bool HasTarget;

    /// <summary>Seconds from the launch to the burst of a heavy rocket, and those that are left; others have no such estimate.</summary>
    public float InitialFlyTime, FlyTime;

    public float FlyDistance;
    public Vector3 Velocity;
}

/// <summary>The entity that a projectile chases, and the aim point relative to it.</summary>
public struct ProjectileTrajectorySourceTargetData : IComponent
{
    public Entity Target;
    public Vector3 Offset;
}

/// <summary>What this projectile hits is already decided, and it flies straight there.</summary>
public struct ProjectileTarget : IComponent, IEnableable
{
    public Entity HitEntity;
}

/// <summary>The share of the target's motion by which a rocket leads it.</summary>
public struct PredictionData : IComponent
{
    public float PredictionForce;
}

/// <summary>The course of one torpedo of a spread.</summary>
public struct UnguidedTorpedoDirectionData : IComponent
{
    public Vector3 Direction;
    public Vector3 RootPosition;
    public float RootOffset;
    public float TrajectoryHeight;
}

/// <summary>What a torpedo's view and marker show.</summary>
public struct UnguidedTorpedoViewData : IComponent
{
    public Vector3 Position;
    public Vector3 SourcePosition;
    public float MinRange;
}

/// <summary>A torpedo does no harm nearer than this to the ship that fired it.</summary>
public struct BlockMinRangeData : IComponent
{
    public float MinRange;
}
