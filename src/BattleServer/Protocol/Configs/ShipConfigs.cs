using MessagePack;

namespace Quill.Protocol.Configs;

[MessagePackObject, ConfigKey("Ships")]
public sealed class ShipConfigs
{
    [Key(0)] public List<BaseShipInfo> Ships = null!;
}

/// <summary>One ship with everything mounted on it.</summary>
[MessagePackObject]
public sealed class BaseShipInfo
{
    [Key(0)] public uint GameId;
    [Key(1)] public string ShipItemId = null!;
    [Key(2)] public List<EquippedSocketInfo> ShipSockets = null!;
    [Key(3)] public List<BuffInfo> Buffs = null!;
    [Key(4)] public string? Camouflage;
    [Key(5)] public int MergeTier;
}

/// <summary>One socket of a ship or vehicle.</summary>
[MessagePackObject]
public sealed class EquippedSocketInfo
{
    /// <summary>The weapon, ability or launcher in the socket, or 0.</summary>
    [Key(0)] public uint GameId;
    [Key(1)] public EquippedSocketType SocketType;
    /// <summary>The place among all sockets of the pawn, from 0.</summary>
    [Key(2)] public int SocketId;
    /// <summary>The place of the equipment item that the socket belongs to.</summary>
    [Key(3)] public int GroupId;
    [Key(4)] public string SocketName = null!;
}

/// <summary>Upgrade points on one stat.</summary>
[MessagePackObject]
public sealed class BuffInfo
{
    [Key(0)] public string StatId = null!;
    [Key(1)] public int BuffPoints;
}

[MessagePackObject, ConfigKey("Weapons")]
public sealed class WeaponConfigs
{
    [Key(0)] public List<BaseWeaponInfo> Weapons = null!;
}

[MessagePackObject]
public sealed class BaseWeaponInfo
{
    [Key(0)] public uint GameId;
    [Key(1)] public string WeaponItemId = null!;
    /// <summary>At the start of the battle; -1 for no limit.</summary>
    [Key(2)] public int AmmunitionCount;
    [Key(3)] public uint OwnerGameId;
    [Key(4)] public float ProjectileMaxHealth;
    [Key(5)] public float ProjectileLifeTime;
    [Key(6)] public bool RangeDependentProjectileLifetime;
    [Key(7)] public List<BuffInfo> Buffs = null!;
    [Key(8)] public byte EquipmentSlotType;
    [Key(9)] public int MergeTier;
}

[MessagePackObject, ConfigKey("Ability")]
public sealed class AbilityConfigs
{
    [Key(0)] public List<BaseAbilityInfo> Abilities = null!;
}

[MessagePackObject]
public sealed class BaseAbilityInfo
{
    [Key(0)] public uint GameId;
    [Key(1)] public string AbilityItemId = null!;
    [Key(2)] public int AmmunitionCount;
    [Key(3)] public uint OwnerGameId;
    [Key(4)] public List<BuffInfo> Buffs = null!;
    /// <summary>The place among its pawn's abilities, from 0.</summary>
    [Key(5)] public int Index;
    [Key(6)] public byte AbilityType;
}

/// <summary>The full health of every ship and squadron member.</summary>
[MessagePackObject, ConfigKey("Health")]
public sealed class HealthConfig
{
    [Key(0)] public List<BaseHealthInfo> HealthInfos = null!;
}

/// <summary>The full health of one pawn.</summary>
[MessagePackObject]
public sealed class BaseHealthInfo
{
    [Key(0)] public uint GameId;
    [Key(1)] public float MaxHealth;
}
