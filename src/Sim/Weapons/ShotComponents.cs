using Quill.Protocol;

namespace Zeph.Weapons;

/// <summary>The templates of a weapon's shot record and of its feedback record, which may be null.</summary>
public struct ShootDataPrefabData : IComponent
{
    public Entity Prefab;
    public Entity FeedbackSignalPrefab;
}

/// <summary>A shell has been fired. Like all shot records it lives until it is sent; rotations are Euler degrees.</summary>
public struct TurretShootData : IComponent
{
    public SharedVector3 Position;
    public SharedVector3 Rotation;
    public int ShootTimestamp;
    public uint ProjectileId;
    public bool IsFakeShot;
}

/// <summary>A rocket or guided torpedo has been fired.</summary>
public struct RocketShootData : IComponent
{
    public SharedVector3 Position;
    public SharedVector3 Rotation;
    public int ShootTimestamp;
    public uint ProjectileId;
    public bool IsHeavyRocket;
    public SharedVector3 TargetPosition;
    public float OffsetFraction;
    public uint TargetId;
    public bool LocalPlayerShoot;
}

/// <summary>One torpedo of a spread has been fired.</summary>
public struct UnguidedTorpedoShootData : IComponent
{
    public SharedVector3 Position;
    public SharedVector3 Rotation;
    public int ShootTimestamp;
    public uint ProjectileId;
    public SharedVector3 Direction;
    public SharedVector3 RootPosition;
    public float RootOffset;
    public float Height;
}

/// <summary>A bomb has been dropped.</summary>
public struct AirbombShootData : IComponent
{
    public SharedVector3 Position;
    public SharedVector3 Rotation;
    public int ShootTimestamp;
    public uint ProjectileId;
    public float Speed;
}

/// <summary>A mine has been laid.</summary>
public struct NavalMineShootData : IComponent
{
    public SharedVector3 Position;
    public int ShootTimestamp;
    public uint ProjectileId;
}

/// <summary>The player is to feel a shot.</summary>
public struct FeedbackSignalData : IComponent
{
    public bool IsHeavyRocket;
}

/// <summary>A shot of any player that becomes a projectile when its time has come.</summary>
public struct ShootIntentionData : IComponent
{
    public Vector3 SourcePosition;
    public Quaternion Directional;
    public int ShootTimestamp;
    public uint ProjectileId;
    public bool IsFakeShot;
    public byte[]? AttachedData;
    public Entity SourceEntity;
    public Entity ProjectilePrefab;
    public float Damage;
    public float SplashRadius;
    public float SplashDetectionRadius;
    public RadiusDetectionHitType SplashDetectionHitType;

    /// <summary>0 for a projectile that cannot be shot down.</summary>
    public float MaxHealth;

    public int DelayMovementTicks;
    public float LifeTime;

    /// <summary>Fired on this client. Only such a shot can have a look-ahead twin.</summary>
    public bool IsLocal;

    public bool CanUnderwaterFire;
    public float BaseDetectionDistance;
    public float MaxDetectionDistance;
    public float DetectionMult;
    public FocusLayerType FocusLayer;
    public FocusTargetType FocusTargetType;
    public float MinRange;
    public Entity WeaponEntity;
    public float PenetrationChance;

    public readonly bool HasHealth => MaxHealth > 0;
}

/// <summary>The time of a shot intention has come.</summary>
public struct ShootHappendTag : IComponent;
