namespace Zeph.Air;

public struct LandingVehicleTag : IComponent;

/// <summary>The squadron entity of a landing.</summary>
public struct LandingGroupTag : IComponent;

public struct LandingGroupMember : IComponent;

/// <summary>A landing vehicle that appears at its landing point.</summary>
public struct DirectSpawnTag : IComponent;

/// <summary>A landing vehicle that has to join its launcher's queue.</summary>
public struct SpawnByMotherShip : IComponent;

/// <summary>Where a vehicle is to land.</summary>
public struct LandingData : IComponent
{
    public byte LandingZoneId;
    public byte LandingPointId;
    public Entity LandingPointEntity;
}

/// <summary>Enabled while a vehicle follows a track up the beach.</summary>
public struct LandingPointTrackData : IComponent, IEnableable
{
    public bool SetOnStart;
    public int CurrentStep;

    /// <summary>The last step is reached and the vehicle turns to its final heading.</summary>
    public bool FinishRotation;

    public Entity Track;
}

/// <summary>Enabled while a vehicle leaves its ship.</summary>
public struct LandingProcessData : IComponent, IEnableable
{
    public bool SetOnStart;

    /// <summary>From 0 to 1 along the launcher's steps.</summary>
    public float Progress;

    public float TimeToStart;
    public float CurrentTime;
    public float Speed;
}

/// <summary>How fast a vehicle turns to its track (share a second) and drives along it.</summary>
public struct LandingVehicleMovementData : IComponent
{
    public float RotateLerp;
    public float Speed;
}

/// <summary>Enabled once a vehicle has arrived: seconds until it is ready to fight.</summary>
public struct LandingDeploymentData : IComponent, IEnableable
{
    public float TimeToDeploy;
}

/// <summary>A vehicle that waits to leave through this launcher.</summary>
public struct LandingQueueElement : IBufferElement
{
    public Entity Entity;
    public bool HasSpawnedByShip;
}

/// <summary>One point of the path off the ship, and the progress at which it begins.</summary>
public struct LandingStep : IBufferElement
{
    public Entity StepEntity;
    public float StartProgress;
}

/// <summary>On a ship: where a beach must lie for its vehicles to reach it, in degrees from the bow and metres.</summary>
public struct StraightLandingSectorData : IComponent
{
    public float StartAngle;
    public float FinishAngle;
    public float MinDistance;
    public float MaxDistance;
    public float AssistForce;
    public bool IsLandingPossible;
}

/// <summary>The vehicle has reached the end of its track.</summary>
public struct LandingBegin : IComponent;

/// <summary>The vehicle has deployed and can fight.</summary>
public struct LandingReady : IComponent;

/// <summary>The pawn is busy with a landing, so the player does not aim it.</summary>
[LocalOnly]
public struct OnLandingTask : IComponent;
