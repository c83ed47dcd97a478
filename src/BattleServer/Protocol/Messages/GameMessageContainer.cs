using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>The envelope of every message between a client and its room.</summary>
[MessagePackObject]
public sealed class GameMessageContainer
{
    [Key(0)] public int TypeId;
    [Key(1)] public byte[]? MessageData;
}

/// <summary>Marks a record that has a type id and can therefore be sent.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class GameMessageAttribute : Attribute;

/// <summary>A message that is numbered, acknowledged and repeated until it has arrived. Senders leave the id at 0.</summary>
public interface IPersistentMessage
{
    int Id { get; set; }
}
