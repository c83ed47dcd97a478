namespace Quill.Messaging;

/// <summary>A persistent message that one receiver has not acknowledged yet.</summary>
public sealed class PersistentMessageData<T>(IPersistentMessage message, T parameters, int targetId)
{
    public IPersistentMessage Message => message;
    public T Parameters => parameters;
    public int Id { get; } = message.Id;
    public int TargetId => targetId;
    public int SendAmountTimes { get; private set; }

    /// <summary>The tick count of the last send. Setting it counts a send.</summary>
    public int LastTryTimestamp
    {
        get;
        set
        {
            SendAmountTimes++;
            field = value;
        }
    }

    public override string ToString() => $"{Message.GetType()} id {Id}, target id {TargetId}, send amount times {SendAmountTimes}";
}

/// <summary>Names a persistent message among those of all senders.</summary>
public readonly record struct MessageUniqueId(int MessageId, int SenderId)
{
    public override int GetHashCode() => (MessageId * 397) ^ SenderId;
    public override string ToString() => $"MessageId {MessageId} SenderId {SenderId}";
}
