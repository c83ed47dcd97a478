namespace Quill.Messaging;

/// <summary>Who sent a message. The host vouches for this; everything inside the message is only a claim.</summary>
public readonly record struct MessageHeader(int ActorNr, string UserId)
{
    public override string ToString() => $"ActorNr:{ActorNr} UserId:{UserId}";
}

/// <summary>A message handler as the dispatcher sees it.</summary>
public abstract class MessageHandlerWrapper
{
    public abstract void MessageObjectReceived(object message, MessageHeader header);
}

/// <summary>Handles one type of message. Its dependency fields are injected again before each message.</summary>
public abstract class MessageHandler<T> : MessageHandlerWrapper where T : class
{
    public override void MessageObjectReceived(object message, MessageHeader header) => MessageReceived((T)message, header);

    public abstract void MessageReceived(T message, MessageHeader header);
}
