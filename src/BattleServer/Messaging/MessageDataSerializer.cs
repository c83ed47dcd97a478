using Quill.Serialization;

namespace Quill.Messaging;

/// <summary>Turns a message into the contents of its envelope and back.</summary>
public interface IMessageDataSerializer
{
    byte[] Serialize(object message);

    /// <summary>Null when the bytes hold nil. <paramref name="maxBytes"/> limits what they may unpack to.</summary>
    object? Deserialize(byte[] data, int messageId, int maxBytes = GameMessageEnvelope.MaxRoomMessageBytes);

    int GetMessageTypeId(Type type);
}

/// <summary>Has no state: any number of rooms and clients may share one.</summary>
public sealed class MessageDataSerializer : IMessageDataSerializer
{
    public byte[] Serialize(object message) => SerializationExtensions.SerializeNonGeneric(message.GetType(), message);

    public object? Deserialize(byte[] data, int messageId, int maxBytes = GameMessageEnvelope.MaxRoomMessageBytes)
    {
        var type = MessageIdHelper.MessageTypes.ElementAtOrDefault(messageId)
            ?? throw new KeyNotFoundException($"No message has the type id {messageId}.");
        return SerializationExtensions.DeserializeNonGeneric(type, data, maxBytes);
    }

    public int GetMessageTypeId(Type type) => MessageIdHelper.GetMessageId(type);
}
