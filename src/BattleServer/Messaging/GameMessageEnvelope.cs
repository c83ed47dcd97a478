using System.Diagnostics.CodeAnalysis;
using MessagePack;
using Quill.Serialization;

namespace Quill.Messaging;

/// <summary>Packs a message into bytes for sending, and unpacks it from untrusted bytes.</summary>
public static class GameMessageEnvelope
{
    /// <summary>The most that a room takes from a client, packed or unpacked.</summary>
    public const int MaxClientMessageBytes = 8 << 10;

    /// <summary>The most that a client accepts from its room; whole snapshots are the large messages.</summary>
    public const int MaxRoomMessageBytes = 1 << 20;

    public static byte[] Pack(this IMessageDataSerializer serializer, object message)
    {
        int typeId = serializer.GetMessageTypeId(message.GetType());
        var container = new GameMessageContainer { TypeId = typeId, MessageData = serializer.Serialize(message) };
        return SerializationExtensions.SerializeNonGeneric(typeof(GameMessageContainer), container);
    }

    /// <summary>False for bytes that are too long, do not decode, or hold a message that <see cref="MessageCheck"/> rejects.</summary>
    public static bool TryUnpack(
        this IMessageDataSerializer serializer, byte[] bytes, int maxBytes, [NotNullWhen(true)] out object? message)
    {
        message = null;
        if (bytes.Length > maxBytes)
            return false;

        try
        {
            object? envelope = SerializationExtensions.DeserializeNonGeneric(typeof(GameMessageContainer), bytes, maxBytes);
            if (envelope is GameMessageContainer { MessageData: { } data } container)
                message = serializer.Deserialize(data, container.TypeId, maxBytes);
        }
        catch (Exception error) when (error is MessagePackSerializationException or KeyNotFoundException)
        {
            return false;
        }

        return message is not null && MessageCheck.Accept(message);
    }
}
