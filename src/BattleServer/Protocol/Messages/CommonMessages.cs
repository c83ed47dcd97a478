using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>Acknowledges a persistent message.</summary>
[MessagePackObject, GameMessage]
public sealed class DeliverySuccessfulMessage
{
    [Key(0)] public int MessageId;
}

/// <summary>Asks for the room's clocks.</summary>
[MessagePackObject, GameMessage]
public sealed class FetchTimestamp : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
}

/// <summary>A client could not apply a diff, and names the newest snapshot it has.</summary>
[MessagePackObject, GameMessage]
public sealed class SnapshotReceivedFail
{
    [Key(0)] public int SnapshotId;
    [Key(1)] public int? LastReceivedSnapshotId;
}

/// <summary>A client holds this snapshot, so later ones may be diffs against it.</summary>
[MessagePackObject, GameMessage]
public sealed class SnapshotReceivedSuccess
{
    [Key(0)] public int SnapshotId;
}

/// <summary>Tells a joining client the persistent id after which its numbering continues.</summary>
[MessagePackObject, GameMessage]
public sealed class UpdateClientCommandId : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public int LastCommandId;
}

/// <summary>The room's clocks at the time of the request.</summary>
[MessagePackObject, GameMessage]
public sealed class UpdateServerTimestamp : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    /// <summary>The host's tick count in milliseconds.</summary>
    [Key(1)] public int ServerTimestamp;
    [Key(2)] public long ServerFileTimeUTC;
    /// <summary>Milliseconds since the room was created.</summary>
    [Key(3)] public int RoomTimestamp;
}
