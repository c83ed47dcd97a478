namespace Zeph.Lifecycle;

/// <summary>A pawn's or missile's health.</summary>
public struct HealthData : IComponent
{
    /// <summary>What is shown: the approved health plus local changes that the room has not confirmed yet.</summary>
    public float RawHealth;

    /// <summary>What the room confirmed last.</summary>
    public float HealthApproved;

    public float MaxHealth;

    /// <summary>The approved health; for the player's ship, less the damage that is on its way.</summary>
    public float PredictedHealth;
}

/// <summary>Damage dealt by a projectile, a kamikaze drone or a ram.</summary>
public struct DamageData : IComponent
{
    public float Damage;
}

/// <summary>Multiplies the damage that a pawn deals; stat modifications change <c>Multiplier</c>.</summary>
public struct OutgoingDamageMultiplierData : IComponent
{
    public float DefaultMultiplier;
    public float Multiplier;
}

/// <summary>Damage to apply in this frame.</summary>
public struct InputDamage : IBufferElement
{
    public uint DamageSourceId;
    public float DamageAmount;
    public Vector3 HitPosition;
    public int HitTimestamp;
    public bool IsLocal;
    public bool IsCrit;
}

/// <summary>A local change of health that the room has not confirmed yet.</summary>
public struct HealthChanges : IBufferElement
{
    public float ChangeDelta;
    public int ChangeTimestamp;
}

/// <summary>A change of health taken in this frame.</summary>
public struct TakenHealthChange : IBufferElement
{
    public float ChangeDelta;
    public uint DamageSourceId;
}

/// <summary>Time of the latest damage that the room confirmed.</summary>
public struct LastNetworkDamageTimestampData : IComponent
{
    public int LastDamageTimestamp;

    /// <summary>The value while the room has not counted any change.</summary>
    public const int Never = int.MinValue;

    public static LastNetworkDamageTimestampData None => new() { LastDamageTimestamp = Never };

    /// <summary>Whether the approved health already includes what happened at this time, on a clock that wraps.</summary>
    public readonly bool Covers(int timestamp) => LastDamageTimestamp != Never && Maths.TicksBetween(timestamp, LastDamageTimestamp) >= 0;
}

/// <summary>The damage that destroyed the pawn.</summary>
public struct FatalDamageData : IComponent
{
    public uint DamageSourceId;
    public float DamageAmount;
    public Vector3 HitPosition;
}

/// <summary>The chance that a hit of this weapon or projectile sets off ammunition.</summary>
public struct AmmoDetonationSourceData : IComponent
{
    public float Chance;
}

/// <summary>How well a pawn's magazines are protected, and the share of its health that a detonation takes.</summary>
public struct AmmoDetonationResistanceData : IComponent
{
    public float ResistanceChance;
    public float DamagePercent;
}

/// <summary>A sector of the pawn that has blown up and cannot again.</summary>
public struct DetonatedSectorData : IBufferElement
{
    public int Id;
    public int DetonatedTimestamp;
}

/// <summary>On a hit: the sector that it set off.</summary>
public struct AmmoDetonationHitData : IComponent
{
    public int DetonatedSector;
}
