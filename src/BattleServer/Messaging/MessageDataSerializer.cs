using Quill.Serialization;

namespace Quill.Messaging;

/// <summary>Converts a message into the content of its envelope and back.</summary>
public interface IMessageDataSerializer
{
    byte[] Serialize(object message);

    /// <summary>Null when the bytes hold nil. <paramref name="maxBytes"/> limits their unpacked size.</summary>
    object? Deserialize(byte[] data, int messageId, int maxBytes = GameMessageEnvelope.MaxRoomMessageBytes);

    int GetMessageTypeId(Type type);
}

/// <summary>Stateless: any number of rooms and clients may share one instance.</summary>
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
