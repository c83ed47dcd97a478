namespace Quill.Messaging;

/// <summary>
/// The handler class for each type of message at one end of the connection. Each end registers its table in its container.
/// </summary>
public sealed class MessageHandlerTable
{
    readonly Dictionary<Type, Type> _Handlers = [];

    /// <summary>Collects the message handlers among the classes, which may be all classes of an assembly, and ignores the rest.</summary>
    public MessageHandlerTable(params IEnumerable<Type> classes)
    {
        foreach (var type in classes)
        {
            if (!type.IsAbstract && HandledMessage(type) is { } message && !_Handlers.TryAdd(message, type))
                throw new ArgumentException($"Both {_Handlers[message].Name} and {type.Name} handle {message.Name}.");
        }
    }

    public Type? HandlerOf(Type messageType) => _Handlers.GetValueOrDefault(messageType);

    static Type? HandledMessage(Type? type) => type switch
    {
        null => null,
        { IsConstructedGenericType: true } when type.GetGenericTypeDefinition() == typeof(MessageHandler<>) => type.GenericTypeArguments[0],
        _ => HandledMessage(type.BaseType),
    };
}
