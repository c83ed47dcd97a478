namespace Zeph.Air;

/// <summary>A group of pawns that were launched together.</summary>
public struct SquadronTag : IComponent;

/// <summary>A squadron that flies in formation.</summary>
public struct FlySquadronTag : IComponent;

/// <summary>The member that leads its squadron now.</summary>
public struct SquadronLeaderTag : IComponent;

/// <summary>A pawn that can fly in a squadron.</summary>
public struct SquadronMemberTag : IComponent;

/// <summary>A squadron whose leader is under its owner's control.</summary>
public struct ControlSquadronTag : IComponent;

/// <summary>A member of a squadron with <see cref="ControlSquadronTag"/>.</summary>
public struct ControlSquadronParticipantTag : IComponent;

/// <summary>A helicopter that the formation leaves alone.</summary>
[LocalOnly]
public struct IndependentMove : IComponent;

/// <summary>One place of the formation, in order.</summary>
public struct SquadronFormationElement : IBufferElement
{
    public Entity Entity;
}

public struct SquadronParticipantElement : IBufferElement
{
    public Entity Entity;
}

/// <summary>Where a member is to look and fly, and how its leader moves.</summary>
public struct SquadronParticipantMoveTaskData : IComponent
{
    public Vector3 LookDirection;
    public Vector3 TargetPosition;
    public Entity LeaderEntity;
    public Vector3 LeaderAngularVelocity;
    public Vector3 LeaderLinearVelocity;
    public Vector3 Offset;
}
