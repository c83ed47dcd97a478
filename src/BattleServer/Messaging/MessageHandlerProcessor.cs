namespace Quill.Messaging;

/// <summary>Receives the messages that the reliable layer has let through.</summary>
public interface IMessageProcessor
{
    void ProcessMessage(Type messageType, object message, MessageHeader header);
}

/// <summary>Hands each message to the handler of its type, and drops it if there is none.</summary>
public sealed class MessageHandlerProcessor : IMessageProcessor
{
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly MessageHandlerTable _MessagesHandlersMap = null!;

    readonly Dictionary<Type, MessageHandlerWrapper> _HandlersCache = [];

    public void ProcessMessage(Type messageType, object message, MessageHeader header)
    {
        if (_MessagesHandlersMap.HandlerOf(messageType) is not { } handlerType)
            return;

        if (!_HandlersCache.TryGetValue(handlerType, out var handler))
        {
            handler = (MessageHandlerWrapper)Activator.CreateInstance(handlerType)!;
            _HandlersCache.Add(handlerType, handler);
        }

        // Injected every time, since a client still registers services while messages already arrive.
        _Container.BuildUp(handlerType, handler);
        handler.MessageObjectReceived(message, header);
    }
}
