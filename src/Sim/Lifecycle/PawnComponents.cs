namespace Zeph.Lifecycle;

/// <summary>A launched pawn: airplane, helicopter or landing vehicle.</summary>
public struct PawnTag : IComponent;

/// <summary>The pawn's arrival has yet to be announced.</summary>
public struct NeedFinalizeSpawn : IComponent, IEnableable;

/// <summary>The pawn has died and what follows from that is pending.</summary>
public struct NeedDeathInitialize : IComponent, IEnableable;

/// <summary>The pawn is dead; almost every system leaves it alone.</summary>
public struct DeadTag : IComponent;

/// <summary>The pawn was killed, rather than recalled.</summary>
public struct KilledTag : IComponent;

/// <summary>The pawn may be taken out of the world.</summary>
public struct ReadyToDespawn : IComponent;

/// <summary>Request: bring a player's pawns back.</summary>
public struct RespawnIntention : IComponent
{
    public byte ShortPlayerId;
}
