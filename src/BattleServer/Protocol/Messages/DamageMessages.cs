using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>One hit of one projectile. Key 8 is unused and sent as nil.</summary>
[MessagePackObject]
public sealed class HitMessageData
{
    public const byte NoDetonation = 228;

    /// <summary>
    /// With more victims a report would not fit into one datagram, and the pieces would pile up for players with a poor connection.
    /// </summary>
    public const int MaxVictims = 64;

    /// <summary>In the world, or from the hit entity's position when <see cref="RelativeHit"/> is set.</summary>
    [Key(0)] public SharedVector3 Position;
    [Key(1)] public byte HitNormalCompressed;
    [Key(2)] public int ShootTimestamp;
    [Key(3)] public int HitTimestamp;
    [Key(4)] public uint ProjectileId;
    /// <summary>The number of the lowest bit in the surface's category mask.</summary>
    [Key(5)] public byte HitPhysicsCategoryCompressed;
    [Key(6)] public List<HitDamage> HitDamages = null!;
    [Key(7)] public bool RelativeHit;
    /// <summary>The sector of the first victim whose ammunition blew up, or <see cref="NoDetonation"/>.</summary>
    [Key(9)] public byte DetonatedSector;
    [Key(10)] public bool IsRicochet;
}

/// <summary>The effect of a hit on one victim.</summary>
[MessagePackObject]
public sealed class HitDamage
{
    [Key(0)] public uint VictimId;
    [Key(1)] public float DamageAmount;
}

/// <summary>A client reports a hit of its own projectile. Not persistent: the id stays 0.</summary>
[MessagePackObject, GameMessage]
public sealed class HitMessage
{
    [Key(0)] public int Id;
    [Key(1)] public HitMessageData Data = null!;
}

/// <summary>A hit, passed on to the other clients. Not persistent: the id stays 0.</summary>
[MessagePackObject, GameMessage]
public sealed class HitMessageResponse
{
    [Key(0)] public int Id;
    [Key(1)] public HitMessageData Data = null!;
}

/// <summary>Damage done by a status effect.</summary>
[MessagePackObject, GameMessage]
public sealed class DamageDataMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public uint VictimId;
    [Key(2)] public uint SourceId;
    [Key(3)] public float DamageAmount;
    [Key(4)] public int DamageTimestamp;
}

/// <summary>Health restored by an ability.</summary>
[MessagePackObject, GameMessage]
public sealed class HealDataMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public uint HealTargetId;
    [Key(2)] public float HealAmount;
    [Key(3)] public int HealTimestamp;
}

/// <summary>Damage from a collision, a drone or a ship that blows itself up.</summary>
[MessagePackObject, GameMessage]
public sealed class RammingDamageData : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public uint VictimId;
    [Key(2)] public float DamageAmount;

    /// <summary>
    /// The drone or charge that caused it, or the victim itself. If that is not an enemy, the victim counts as its own killer.
    /// </summary>
    [Key(3)] public uint RammerId;
    [Key(4)] public int DamageTimestamp;
}
