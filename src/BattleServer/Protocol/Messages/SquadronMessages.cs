using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>A client launches a squadron.</summary>
[MessagePackObject, GameMessage]
public sealed class SpawnSquadronMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public byte AuthorId;
    [Key(2)] public uint SquadronToSpawn;
}

/// <summary>A client launches landing craft towards a landing point.</summary>
[MessagePackObject, GameMessage]
public sealed class SpawnStraightLandingMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public byte AuthorId;
    [Key(2)] public uint SquadronToSpawn;
    [Key(3)] public byte LandingZoneId;
    [Key(4)] public byte LandingPointId;
    [Key(5)] public bool DirectPointSpawn;
}

/// <summary>Transport helicopters set down the vehicles they carry.</summary>
[MessagePackObject, GameMessage]
public sealed class SpawnHelicopterLandingMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public byte AuthorId;
    [Key(2)] public uint SquadronToSpawn;
    [Key(3)] public byte LandingZoneId;
    [Key(4)] public byte LandingPointId;
    /// <summary>The indices, from 0, of the helicopters that are still in the squadron.</summary>
    [Key(5)] public List<byte> AliveCopterIndexes = null!;
}

/// <summary>A client reserves a landing point for a squadron.</summary>
[MessagePackObject, GameMessage]
public sealed class TakeLandingPointMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public byte AuthorId;
    [Key(2)] public uint Squadron;
    [Key(3)] public byte LandingZoneId;
    [Key(4)] public byte LandingPointId;
}

/// <summary>A pawn leaves the battle; the room counts it as dead.</summary>
[MessagePackObject, GameMessage]
public sealed class DespawnMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public byte AuthorId;
    [Key(2)] public uint GameId;
    [Key(3)] public int DespawnTimestamp;
}
