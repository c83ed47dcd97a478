namespace Zeph.Air;

/// <summary>The pawn is a helicopter, or the squadron one of helicopters.</summary>
public struct HelicopterTag : IComponent;

/// <summary>A helicopter's flight model: thrust, lift, turning and the tilt of its body in degrees.</summary>
public struct HelicopterMovementData : IComponent
{
    public float MovePower;
    public float ForwardMoveCoef;
    public float LiftPower;
    public float AnglePower;
    public float MaxTiltAngleX;
    public float MaxTiltAngleZ;
    public Vector3 MaxAngularSpeed;
    public PIDController LiftController;
    public PIDController AngleController;
    public PIDController TiltController;
    public float AirDensity;
    public float CurrentMovePower;
    public float MoveForceLerp;
    public float LongitudinalTilt;
    public float TransverseTilt;
    public float TiltLerp;
    public float PreviousY;

    /// <summary>From rate of turn to tilt.</summary>
    public float AngleK;

    public float LastLiftForce;
    public PIDController CompensateController;
}

/// <summary>The height that a helicopter holds above what is below it.</summary>
public struct HelicopterAltitudeData : IComponent
{
    public float FlyAltitude;
    public float DefaultFlyAltitude;
    public float AltitudePredictionForce;
}

/// <summary>The fall of a dead helicopter.</summary>
public struct HelicopterFallData : IComponent
{
    public float Time;
    public float FallDuration;
    public bool Pushed;
}

/// <summary>A helicopter that waits to take off from this ship.</summary>
public struct HelicopterTakeOffQueueElement : IBufferElement
{
    public Entity Entity;
    public bool HasSpawnedByShip;
}

/// <summary>Enabled while a helicopter's take-off is held back.</summary>
public struct BlockSpawnData : IComponent, IEnableable
{
    public bool SetOnStart;
    public float TimeToStart;
    public float CurrentTime;
}

/// <summary>The helicopter's height does not follow the ground.</summary>
public struct LockDynamicAltitudeTag : IComponent;

/// <summary>The helicopter is over its landing point.</summary>
[LocalOnly]
public struct ReadyToLandTag : IComponent;

/// <summary>The helicopter has set its load down and is on its way home.</summary>
public struct ReturnAfterLandingTag : IComponent;

/// <summary>The launcher's view plays its hoist.</summary>
public struct PlayTrosseAnimation : IComponent;
