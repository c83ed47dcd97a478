using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>A client has finished loading the battle.</summary>
[MessagePackObject, GameMessage]
public sealed class PlayerLoaded : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public string PlayerId = null!;
}

/// <summary>A client's heartbeat.</summary>
[MessagePackObject, GameMessage]
public sealed class UpdateConnectedMessage
{
    [Key(0)] public byte ShortPlayerId;
}

/// <summary>The tutorial starts its match.</summary>
[MessagePackObject, GameMessage]
public sealed class StartGameMessage;

/// <summary>A test tool respawns a player.</summary>
[MessagePackObject, GameMessage]
public sealed class RespawnMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public byte ShortPlayerId;
}

/// <summary>A test tool respawns all bots.</summary>
[MessagePackObject, GameMessage]
public sealed class RespawnAllBotsMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
}

/// <summary>The tutorial spawns a participant's ship.</summary>
[MessagePackObject, GameMessage]
public sealed class TutorialSpawnShipMessage
{
    [Key(0)] public string PlayerId = null!;
}

/// <summary>The tutorial sinks a ship.</summary>
[MessagePackObject, GameMessage]
public sealed class TutorialKillShipMessage
{
    [Key(0)] public uint TargetGameId;
}

/// <summary>The latest position of a pawn, for the room to store.</summary>
[MessagePackObject, GameMessage]
public sealed class UpdatePositionMessage
{
    [Key(0)] public uint GameId;
    [Key(1)] public SharedVector3 Position;
    [Key(2)] public byte Rotation;
    [Key(3)] public byte Speed;
}
