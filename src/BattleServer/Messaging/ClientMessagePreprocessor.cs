namespace Quill.Messaging;

/// <summary>How a client's message is sent.</summary>
public readonly record struct ClientMessageParameters(bool Reliable);

/// <summary>
/// A client's reliable layer. It sends no persistent messages until the room has said at which id the numbering continues.
/// </summary>
public sealed class ClientMessagePreprocessor : MessagePreprocessor<ClientMessageParameters>
{
    /// <summary>The actor number under which a client knows its room.</summary>
    public const int RoomActorNr = 0;

    readonly DeliverySuccessfulMessage _CachedMessage = new();

    /// <summary>Raised each time the room sends an id, which it does at every join.</summary>
    public event Action? OnInitializeAllocatedId;

    public override void InitializeAllocatedId(int startId)
    {
        base.InitializeAllocatedId(startId);
        OnInitializeAllocatedId?.Invoke();
    }

    /// <summary>Handles bytes from the room. A message that fails does not hold up the others.</summary>
    public void Receive(byte[] bytes, IMessageDataSerializer serializer)
    {
        try
        {
            if (!serializer.TryUnpack(bytes, GameMessageEnvelope.MaxRoomMessageBytes, out object? message))
                throw new InvalidDataException("It cannot be read.");
            ProcessMessage(message, userId: "", RoomActorNr);
        }
        catch (Exception exception)
        {
            Log.Once("A message from the room", exception);
        }
    }

    protected override void SendDeliverySuccessfulMessage(int messageId, int actorNr)
    {
        _CachedMessage.MessageId = messageId;
        NetworkMessageSender.Send(_CachedMessage, new ClientMessageParameters(Reliable: false), forceDisableReliable: false);
    }
}
