namespace Zeph.Core;

/// <summary>The entity is run by this client: the player's own pawns and the bots that it drives.</summary>
public struct LocalTag : IComponent;

/// <summary>The entity belongs to another client and moves from network state.</summary>
public struct RemoteTag : IComponent;

/// <summary>Replaces <see cref="LocalTag"/> on a dead pawn, so that what acts after death still finds it.</summary>
public struct AfterDeathLocalTag : IComponent;

/// <summary>One movement state of a pawn as clients exchange it.</summary>
public struct NetworkMovement
{
    public Quaternion Rotation;
    public Vector3 Position;
    public Vector3 Velocity;
    public Vector3 AngularVelocity;
    public int ReceiveTimestamp;
    public Vector3 DeltaPosition;
}

/// <summary>The latest movement state received for a remote pawn.</summary>
public struct NetworkMovementInput : IComponent
{
    public NetworkMovement Data;

    /// <summary>The room is connected and the state does not lag.</summary>
    public bool ShouldUpdate;

    /// <summary>True only in the frame in which a new state arrived.</summary>
    public bool Received;
}

/// <summary>The movement state that this client publishes for its own pawn.</summary>
[LocalOnly]
public struct NetworkMovementOutput : IComponent
{
    public NetworkMovement Data;

    /// <summary>Nothing has been written yet, so nothing is sent.</summary>
    public readonly bool IsEmpty => Data.Rotation == default && Data.Position == default && Data.Velocity == default;
}

/// <summary>The smoothed pose of a remote pawn and the controller that pulls it to the received state.</summary>
public struct ExtrapolatedData : IComponent
{
    public Vector3 Pos;
    public Quaternion Rot;
    public PIDController PidController;
}

/// <summary>Received turret angles of a remote weapon.</summary>
public struct NetworkRotationInput : IComponent
{
    public Vector3 Rotation;
    public bool ShouldUpdate;
}

/// <summary>Turret angles that this client publishes.</summary>
[LocalOnly]
public struct NetworkRotationOutput : IComponent
{
    public Vector3 Rotation;
}

/// <summary>Turret angles on their way between the network and the aiming systems.</summary>
public struct RotationBufferData : IComponent
{
    public float X;
    public float Y;
    public float Z;

    public readonly Vector3 XYZ => new(X, Y, Z);
}

/// <summary>Received state of a remote helicopter-landing launcher.</summary>
public struct NetworkHelicopterLandingInput : IComponent
{
    public bool PlayAnimation;
    public bool ReturnPhase;
    public bool ShouldUpdate;
    public bool AnimationHandled;
    public bool ReturnPhaseHandled;
}

/// <summary>The helicopter-landing state that this client publishes.</summary>
[LocalOnly]
public struct NetworkHelicopterLandingOutput : IComponent
{
    public bool PlayAnimation;
    public bool ReturnPhase;
}
