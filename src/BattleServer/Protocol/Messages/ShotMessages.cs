using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>One shot of one projectile, used both in a message and as a signal.</summary>
[MessagePackObject, GameMessage]
public sealed class ShootData
{
    [Key(0)] public SharedVector3 Position;
    [Key(1)] public SharedVector3 Rotation;
    [Key(2)] public int ShootTimestamp;
    [Key(3)] public uint ProjectileId;
    /// <summary>The encoded additional data for this kind of weapon. Guns and mines have none.</summary>
    [Key(4)] public byte[]? AttachedData;

    /// <summary>The shot exists only on this client and is never sent.</summary>
    [IgnoreMember] public bool IsFakeShot;
}

/// <summary>A client has fired.</summary>
[MessagePackObject, GameMessage]
public sealed class ShootMessage
{
    [Key(0)] public ShootData Data = null!;
}

/// <summary>A shot that the room accepted, passed on to the other clients, or a list of mines for one that was away.</summary>
[MessagePackObject, GameMessage]
public sealed class ShootMessageResponse
{
    /// <summary>Null in a list of mines.</summary>
    [Key(0)] public ShootData? Data;

    /// <summary>All mines that still wait for a ship, also those that the receiver laid; null in a shot.</summary>
    [Key(1)] public List<ShootData>? Mines;
}

/// <summary>A change in the flight of a projectile that the other clients cannot calculate themselves.</summary>
[MessagePackObject]
public sealed class ProjectileSyncData
{
    [Key(0)] public uint GameId;
    [Key(1)] public byte[]? AttachedData;
}

/// <summary>A client reports a change in one of its projectiles.</summary>
[MessagePackObject, GameMessage]
public sealed class ProjectileSyncMessage
{
    [Key(0)] public ProjectileSyncData ProjectileSyncData = null!;
}

/// <summary>A change in a projectile, passed on to the other clients.</summary>
[MessagePackObject, GameMessage]
public sealed class ProjectileSyncResponse
{
    [Key(0)] public ProjectileSyncData ProjectileSyncData = null!;
}

/// <summary>A drone sent against a target, used both in a message and as a signal.</summary>
[MessagePackObject, GameMessage]
public sealed class LaunchKamikazeMessageData
{
    [Key(0)] public uint KamikazeId;
    [Key(1)] public uint TargetId;
    /// <summary>The launching weapon.</summary>
    [Key(2)] public uint SourceId;
}

/// <summary>A client has launched a drone.</summary>
[MessagePackObject, GameMessage]
public sealed class LaunchKamikazeMessage
{
    [Key(0)] public LaunchKamikazeMessageData Data = null!;
}

/// <summary>A launched drone, passed on to the other clients.</summary>
[MessagePackObject, GameMessage]
public sealed class LaunchKamikazeMessageResponse
{
    [Key(0)] public LaunchKamikazeMessageData Data = null!;
}

/// <summary>A drone has hit its target.</summary>
[MessagePackObject, GameMessage]
public sealed class SuccessfulKamikazeMessage
{
    [Key(0)] public uint KamikazeId;
}

/// <summary>A drone's hit, passed on to the other clients.</summary>
[MessagePackObject, GameMessage]
public sealed class SuccessfulKamikazeResponseMessage
{
    [Key(0)] public uint KamikazeId;
}
