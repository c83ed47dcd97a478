namespace TamberLib.Remote.Backend;

/// <summary>A letter in a player's inbox.</summary>
[MessagePackObject]
public sealed class ServerMessage
{
    /// <summary>JSON, in UTF-8.</summary>
    [Key(1)] public byte[]? Data;

    /// <summary>The name of the class that the data was serialized from.</summary>
    [Key(2)] public string? MessageType;
}

/// <summary>The response holds a <see cref="ServerMessagesInbox"/>.</summary>
[MessagePackObject]
public sealed class GetServerMessagesInbox
{
    [Key(1)] public bool GetBroadcasts;
    [Key(2)] public long LastSeenBroadcastSerialId;
    [Key(3)] public string? SystemLanguage;
    [Key(4)] public int Sequence;
    [Key(5)] public long StateBirthday;
}

[MessagePackObject]
public sealed class ServerMessagesInbox
{
    [Key(1)] public List<ServerMessage> Messages { get; init; } = [];
}

[MessagePackObject]
public sealed class ClearServerMessagesInbox;

[MessagePackObject]
public sealed class SendServerMessage
{
    [Key(1)] public ServerMessage? Message;
}
