using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>A test tool asks for a stat modification.</summary>
[MessagePackObject, GameMessage]
public sealed class AddStatModificationMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public uint SourceGameId;
    [Key(2)] public uint TargetGameId;
    [Key(3)] public StatModificationType ModificationType;
    [Key(4)] public StatType StatType;
    [Key(5)] public float ModificationValue;
}

/// <summary>A test tool removes a stat modification.</summary>
[MessagePackObject, GameMessage]
public sealed class RemoveStatModificationMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public uint StatModificationId;
}

/// <summary>A status effect that one pawn puts on another.</summary>
[MessagePackObject]
public sealed class ApplyStatusEffectData
{
    [Key(0)] public uint SourceGameId;
    [Key(1)] public uint TargetGameId;
    /// <summary>The name of the <see cref="StatusEffectType"/>, an underscore and a number, such as "Fire_2".</summary>
    [Key(2)] public string EffectId = null!;
    [Key(3)] public int StartTimestamp;
    [Key(4)] public int EndTimestamp;
}

/// <summary>A hit or an ability has set off a status effect.</summary>
[MessagePackObject, GameMessage]
public sealed class ApplyStatusEffectMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public ApplyStatusEffectData Data = null!;
}

/// <summary>Never sent, since effects reach the clients in snapshots. The type only keeps its place in the numbering.</summary>
[MessagePackObject, GameMessage]
public sealed class ApplyStatusEffectMessageResponse
{
    [Key(0)] public int Id;
    [Key(1)] public ApplyStatusEffectData Data = null!;
}

/// <summary>A repair ends an entity's negative effects.</summary>
[MessagePackObject, GameMessage]
public sealed class ClearNegativeStatusMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public uint GameId;
    [Key(2)] public int RepairTimestamp;
}
