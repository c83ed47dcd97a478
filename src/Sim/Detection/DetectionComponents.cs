namespace Zeph.Detection;

/// <summary>The other team can detect this entity.</summary>
public struct DetectableTag : IComponent;

/// <summary>From how far an entity is seen; the <c>Buffed</c> twins hold the values after stat modifications.</summary>
public struct DetectionData : IComponent
{
    public float CurrentDetectionDistance;
    public float BaseDetectionDistance;
    public float BuffedBaseDetectionDistance;
    public float MaxDetectionDistance;
    public float BuffedMaxDetectionDistance;

    /// <summary>Stretches the distances at which this entity sees others.</summary>
    public float DetectionMult;

    public float DetectionCoolingPerSecond;

    /// <summary>Seconds for which it stays seen.</summary>
    public float DetectionTime;

    /// <summary>Seconds for which its last known place stays marked.</summary>
    public float GhostTime;

    public float UnderwaterDistanceMult;
    public float UnderwaterDetectionMult;
}

/// <summary>Raised by firing; moves the detection distance from its base toward its maximum.</summary>
public struct DetectionFeeData : IComponent
{
    public float Value;
}

/// <summary>1 while some enemy has the pawn detected, otherwise 0.</summary>
public struct ScoutedFeeData : IComponent
{
    public float Value;
}

/// <summary>A team that has this unit detected, or a player who has this projectile detected.</summary>
public struct Detected : IBufferElement
{
    /// <summary>Takes the place of the player in a team's detection, and of the team in a player's.</summary>
    public const byte Nobody = 228;

    /// <summary>Seconds until it is forgotten.</summary>
    public float DetectionTime;

    public byte DetectedByShortPlayerId;
    public byte DetectedByTeam;
}

/// <summary>An enemy that is to be tested for sight now.</summary>
public struct DetectionTarget : IBufferElement
{
    public Entity Entity;
}

/// <summary>An enemy that this pawn sees itself.</summary>
public struct SelfVisibleTarget : IBufferElement
{
    public Entity Entity;
}

/// <summary>An enemy that was visible in the previous pass.</summary>
public struct PreviousVisibleTarget : IBufferElement
{
    public Entity Entity;
}

/// <summary>Friend or foe that is visible once the sight of player and team is taken into account.</summary>
public struct ResultVisibleTarget : IBufferElement
{
    public Entity Entity;
}

/// <summary>Something visible and alive that can be hurt; friends are listed too.</summary>
public struct PossibleTarget : IBufferElement
{
    public Entity Entity;
}

/// <summary>A projectile that is the player's own, or that one of their pawns has just seen.</summary>
public struct PlayerVisionTarget : IBufferElement
{
    public Entity Value;
}

/// <summary>A unit of the team, or an enemy that one of them has just seen.</summary>
public struct TeamVisionTarget : IBufferElement
{
    public Entity Value;
}

/// <summary>An enemy lost from sight, where it was last seen.</summary>
public struct GhostTarget : IBufferElement
{
    public Entity Entity;
    public Vector3 LastKnowPosition;
    public Quaternion LastKnowRotation;
    public float TimeToHide;
}

/// <summary>Where the local player last saw this enemy.</summary>
public struct LocalGhostData : IComponent
{
    public Vector3 LastKnowPosition;
    public Quaternion LastKnowRotation;
    public float TimeToHide;
}

/// <summary>The local player sees this entity.</summary>
public struct LocalVisibleTag : IComponent;

/// <summary>The pawn is outlined through islands, smoke or water.</summary>
public struct OutlineTag : IComponent, IEnableable
{
    /// <summary>
    /// Hidden as a whole, and not only where something stands in front. Both last until the outline has faded; otherwise it would vanish at
    /// once from all that has come into plain view.
    /// </summary>
    public bool IsBehindSmoke, IsUnderWater;
}

/// <summary>How many missiles are heading for the pawn, and when it was last hurt.</summary>
[LocalOnly]
public struct ProjectileDangerAlertData : IComponent
{
    public int MissileDangers;
    public int LastDamageTimestamp;
}
