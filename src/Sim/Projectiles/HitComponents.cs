using Quill.Protocol;

namespace Zeph.Projectiles;

/// <summary>Projectiles can hit this entity.</summary>
public struct HitableTag : IComponent;

/// <summary>A hit: a separate entity.</summary>
public struct HitData : IComponent
{
    /// <summary>Null for a hit on the water and at the end of a projectile's life.</summary>
    public Entity Target;

    public Entity Source;
    public Entity WeaponSource;
    public Entity ProjectileEntity;
    public Vector3 HitPosition;
    public Vector3 HitNormal;
    public uint HitPhysicsCategory;
    public int HitTimestamp;
    public int ShootTimestamp;
}

/// <summary>The projectile that made a hit.</summary>
public struct HitGameIdsData : IComponent
{
    public uint ProjectileId;
}

/// <summary>The damage that a hit does to one target.</summary>
public struct HitDamageData : IBufferElement
{
    public float DamageAmount;
    public uint TargetId;
    public Entity Target;
    public bool isFriendDamage;
    public bool isCrit;
    public bool isRicochet;
}

/// <summary>Server time at which a hit takes effect.</summary>
public struct ScheduledHitData : IComponent
{
    public int HitTimestamp;
}

/// <summary>The hit has yet to be reported to the room.</summary>
public struct SendHitDataTag : IComponent, IEnableable;

/// <summary>The point of the hit follows the body that was hit.</summary>
public struct RelativeHit : IComponent;

/// <summary>Where on its body such a hit sits.</summary>
public struct RelativeProjectileData : IComponent
{
    public Quaternion StartRotation;
    public Vector3 Offset;
    public Entity BaseEntity;
}

/// <summary>Enabled on a hit that glances off: the projectile that flies on.</summary>
public struct RicochetData : IComponent, IEnableable
{
    public Entity Source;
    public Entity WeaponSource;
    public Vector3 Velocity;
    public uint ProjectileId;
}

/// <summary>Singleton: the values of <see cref="RicochetInfoConfig"/>.</summary>
public struct RicochetInfoData : IComponent
{
    public float MaxAngleDeviation;
    public float MaxAngleDecelerationFactor;
    public float MinRandomDecelerationFactor;
    public float MaxRandomDecelerationFactor;
}

/// <summary>The chance that a hit on this pawn glances off.</summary>
public struct RicochetChanceData : IComponent
{
    public float Chance;
}

/// <summary>The chance that this projectile pierces where it would glance off.</summary>
public struct PenetrationChanceData : IComponent
{
    public float Chance;
}

/// <summary>On a muzzle: the number that its last projectile got.</summary>
public struct LastAllocatedId : IComponent
{
    public uint Id;

    /// <summary>Continues from the number of another client's projectile, unless this client is further ahead.</summary>
    public void ContinueFrom(uint projectileId)
    {
        const uint Numbers = GameEntityIdExtension.MaxProjectileId - 1;
        uint number = projectileId & Numbers;
        if ((number + Numbers - Id) % Numbers < Numbers / 2)
            Id = number;
    }

    /// <summary>The next number for the projectile field of a game id; never 0, which is the muzzle itself.</summary>
    public uint AllocateId() => Id = Id + 1 >= GameEntityIdExtension.MaxProjectileId ? 1 : Id + 1;
}
