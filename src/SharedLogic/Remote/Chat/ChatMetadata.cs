using Quill.Serialization;

namespace TamberLib.Remote.Chat;

/// <summary>The data sent with each chat message of the game. The server fills in the sender.</summary>
[MessagePackObject]
public sealed record ChatMessageMetadata
{
    [Key(1)] public byte ProtocolVersion { get; init; }
    [Key(2)] public Guid FromPlayerId { get; init; }

    /// <summary>The player who is replied to or reported; empty for nobody.</summary>
    [Key(3)] public Guid ToPlayerId { get; init; }
}

/// <summary>The data that each participant publishes. The server fills in who is a moderator.</summary>
[MessagePackObject]
public sealed record ChatPlayerMeta
{
    [Key(0)] public int Level { get; init; }
    [Key(2)] public bool Moderator { get; init; }
}

/// <summary>Converts both records to and from the bytes of a packet.</summary>
public static class ChatMetadata
{
    public static byte[] Write<T>(T record) => MessagePackSerializer.Serialize(record, MessagePackFormat.Options);

    /// <summary>Null if the bytes are missing or hold something else.</summary>
    public static T? Read<T>(byte[]? bytes) where T : class
    {
        try
        {
            return bytes is { Length: > 0 } ? MessagePackSerializer.Deserialize<T>(bytes, MessagePackFormat.Untrusted) : null;
        }
        catch (MessagePackSerializationException)
        {
            return null;
        }
    }
}
