using MessagePack;

namespace Quill.Protocol.Snapshots;

/// <summary>The last known place of a pawn whose player has left.</summary>
[MessagePackObject, DiffData]
public sealed record ShipPositionSnapshot
{
    [Key(0)] public uint? GameId;
    [Key(1)] public SharedVector3? Position;
    [Key(2)] public byte? Rotation;
    [Key(3)] public byte? Speed;
}

/// <summary>Where a ship starts.</summary>
[MessagePackObject, DiffData]
public sealed record SpawnShipStatusSnapshot
{
    [Key(0)] public uint? GameId;
    [Key(1)] public byte? SpawnGroup;
    [Key(2)] public byte? SpawnPoint;
}

/// <summary>The destination of a landing squadron.</summary>
[MessagePackObject, DiffData]
public sealed record SpawnLandingSnapshot
{
    [Key(0)] public uint? SquadronId;
    [Key(1)] public byte? LandingZoneId;
    [Key(2)] public byte? LandingPointId;
    [Key(3)] public bool? DirectLandingSpawn;
    [Key(4)] public bool? Launched;
}

/// <summary>An entity's health, and who dealt the last damage.</summary>
[MessagePackObject, DiffData]
public sealed record DamageableSnapshot
{
    [Key(0)] public uint? GameEntityID;
    [Key(1)] public float? HealthAmount;
    [Key(2)] public float? MaxHealthAmount;
    [Key(3)] public uint? KillerGameId;
    [Key(4)] public int? LastChangeTimestamp;
}

/// <summary>How much health a player has taken from an enemy unit.</summary>
[MessagePackObject, DiffData]
public sealed record DealtDamageSnapshot
{
    [Key(0)] public byte? DealerShortPlayerId;
    [Key(1)] public uint? VictimGameId;
    [Key(2)] public float? Amount;
}

/// <summary>Whether a pawn is in the battle.</summary>
[MessagePackObject, DiffData]
public sealed record SpawnPawnSnapshot
{
    [Key(0)] public uint? GameId;
    [Key(1)] public bool? Spawned;
}

/// <summary>Whether a squadron is in the battle.</summary>
[MessagePackObject, DiffData]
public sealed record SquadronSnapshot
{
    [Key(0)] public uint? GameId;
    [Key(1)] public bool? Spawned;
}

/// <summary>The remaining ammunition of a weapon, ability or launcher.</summary>
[MessagePackObject, DiffData]
public sealed record AmmunitionSnapshot
{
    [Key(0)] public uint? GameEntityID;
    [Key(1)] public int? CurrentCount;
    [Key(2)] public int? StartCount;
}

/// <summary>Which squadron holds a landing point.</summary>
[MessagePackObject, DiffData]
public sealed record LandingPointSnapshot
{
    [Key(0)] public byte? LandingZoneId;
    [Key(1)] public byte? LandingPointId;
    [Key(2)] public uint? SquadronId;
    [Key(3)] public byte? TeamId;
}

/// <summary>A running status effect.</summary>
[MessagePackObject, DiffData]
public sealed record StatusEffectSnapshot
{
    [Key(0)] public uint? SourceGameId;
    [Key(1)] public uint? TargetGameId;
    [Key(2)] public string? EffectId;
    [Key(3)] public int? StartTimestamp;
    [Key(4)] public int? EndTimestamp;
}

/// <summary>A sector in which a pawn's ammunition blew up.</summary>
[MessagePackObject, DiffData]
public sealed record AmmoDetonationSnapshot
{
    [Key(0)] public uint? GameEntityID;
    [Key(1)] public int? DetonatedSector;
    [Key(2)] public int? DetonatedTimestamp;
}

/// <summary>A stat modification that the room keeps.</summary>
[MessagePackObject, DiffData]
public sealed record StatModificationSnapshot
{
    [Key(0)] public uint? NetworkStatModificationId;
    [Key(1)] public uint? SourceGameId;
    [Key(2)] public uint? TargetGameId;
    [Key(3)] public StatModificationType? ModificationType;
    [Key(4)] public StatType? StatType;
    [Key(5)] public float? ModificationValue;
}
