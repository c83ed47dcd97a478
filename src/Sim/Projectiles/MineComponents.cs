namespace Zeph.Projectiles;

/// <summary>The mine has been woken by a ship.</summary>
public struct NavalMineActivatedTag : IComponent, IEnableable;

/// <summary>The mine looks for a target.</summary>
public struct SearchTargetNavalMineTag : IComponent, IEnableable;

/// <summary>The mine moves toward the target that it finds.</summary>
public struct NavalMinePursueTargetTag : IComponent;

/// <summary>The fuse of a woken mine is running.</summary>
public struct DelayCastingHitTag : IComponent, IEnableable;

/// <summary>Seconds left of that time, and its full length.</summary>
public struct DelayCastingHitData : IComponent
{
    public float DelayTime;
    public float OriginDelay;
}

/// <summary>The mine has found a target, and the other clients are to be told.</summary>
public struct NavalMineSyncRequestData : IComponent, IEnableable
{
    public uint TargetGameId;
}

/// <summary>Request: send a projectile's state to the other clients.</summary>
public struct SendSyncProjectileData : IComponent
{
    public uint SyncProjectileGameId;
    public ReadOnlyMemory<byte> SyncData;
}

/// <summary>A state received for a mine, applied once.</summary>
public struct ProjectileSyncAttachedData : IComponent
{
    public byte[]? AttachedData;
}
