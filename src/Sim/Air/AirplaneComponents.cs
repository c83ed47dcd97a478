namespace Zeph.Air;

public struct AirplaneTag : IComponent;

/// <summary>An airplane's flight model: thrust, attitude controllers and the corridor of heights that it keeps to.</summary>
public struct AirplaneMovementData : IComponent
{
    public float DefaultForceMod;
    public float MinForce;
    public float MaxForce;
    public float ChangeForceSpeed;
    public PIDController PitchController;
    public PIDController YawController;
    public PIDController RollController;
    public float MaxPitchSpeed;
    public float MaxYawSpeed;
    public float MaxRollSpeed;
    public float AggressiveTurnAngle;
    public float CorridorTop;
    public float CorridorBottom;
    public float CorridorMovementPredictionTime;
    public float CorridorInputPredictionTime;
    public float CurrentForce;
    public float AirDensity;
    public PIDController CompensateController;
}

/// <summary>What the views of an airplane or wing ship need of its motion.</summary>
public struct AirMovementViewData : IComponent
{
    public float MinForce;
    public float MaxForce;
    public float MaxPitchSpeed;
    public float MaxRollSpeed;
    public float CurrentForce;
}

/// <summary>What decides whether an airplane's model is shown around take-off and after a kamikaze hit.</summary>
public struct AirplaneVisibilityViewData : IComponent
{
    public bool IsTakeOffEnabled;
    public bool IsSetOnStart;
    public bool IsKamikazeLocalHitTag;
}

/// <summary>Enabled during the take-off run.</summary>
public struct TakeOffData : IComponent, IEnableable
{
    public bool SetOnStart;

    /// <summary>From 0 to 1 along the runway.</summary>
    public float Progress;

    public float TimeToStart;
    public float CurrentTime;
    public float Speed;
}

/// <summary>Lifts an airplane straight off the deck; its collider is switched off meanwhile.</summary>
public struct VerticalStartData : IComponent
{
    public PIDController LiftController;
    public float TargetAltitude;
    public float LiftForce;
    public bool Initialized;
    public Vector3 StartPosition;
}

/// <summary>A carrier's runway.</summary>
public struct RunwayData : IComponent
{
    public Entity Start;
    public Entity Finish;
    public float Length;
}

/// <summary>One of a ship's runways.</summary>
public struct RunwayElement : IBufferElement
{
    public Entity RunwayEntity;
    public int Index;
}

/// <summary>The runway that a launcher's airplanes use.</summary>
public struct PreferredRunway : IComponent
{
    public Entity RunwayEntity;
}

/// <summary>On a ship: the runway of the launcher in one socket.</summary>
public struct PreferredRunwayElement : IBufferElement
{
    public Entity Value;
    public int SocketIndex;
}

/// <summary>An airplane that waits for this runway.</summary>
public struct TakeOffQueueElement : IBufferElement
{
    public Entity Entity;
    public bool HasSpawnedByShip;
}

/// <summary>An airplane that waits to rise from this ship.</summary>
public struct VerticalTakeOffQueueElement : IBufferElement
{
    public Entity Entity;
    public bool HasSpawnedByShip;
}

/// <summary>The airplane is a drone that dives on its target.</summary>
public struct KamikazeTag : IComponent;

/// <summary>The drone has hit on this client.</summary>
public struct KamikazeLocalHitTag : IComponent;

/// <summary>Another client's drone has hit; seconds until its remains go.</summary>
public struct SuccessRemoteKamikazeTag : IComponent
{
    public float Lifetime;
}

/// <summary>Request: send a drone at its target.</summary>
public struct KamikazeIntentionData : IComponent
{
    public Entity TargetEntity;
    public Vector3 TargetPosition;
    public Entity KamikazeEntity;
    public float Damage;
}
