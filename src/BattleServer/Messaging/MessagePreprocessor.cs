using Quill.Settings;

namespace Quill.Messaging;

/// <summary>The transport at one end of the connection. It never delivers a message from inside a send.</summary>
public interface INetworkMessageSender<in T>
{
    void Send(object message, T parameters, bool forceDisableReliable);
}

/// <summary>
/// The reliable layer at one end of the connection. It numbers persistent messages and repeats them until they are acknowledged. It
/// acknowledges received ones and drops duplicates, but does not restore their order. All other messages pass straight through.
/// </summary>
public abstract class MessagePreprocessor<T> : IDisposable
{
    const int SendsOfAGoodConnection = 3;

    [Dependency] protected readonly INetworkMessageSender<T> NetworkMessageSender = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly IMessageProcessor _MessageProcessor = null!;

    readonly Dictionary<int, ReceivedMessages> _ReceivedMessages = [];
    readonly List<PersistentMessageData<T>> _SentMessages = [];
    readonly ReactiveProperty<bool> _BadConnection = new();
    object? _CurrentTimer;
    int _LastAllocatedId;

    /// <summary>True while some message has been sent more than three times without an acknowledgement.</summary>
    public IReadonlyReactiveProperty<bool> BadConnection => _BadConnection;
    public int ResendCheckRateMs { get; set; } = 100;
    public int ResendIntervalMs { get; set; } = 1000;
    public bool AllocatedIdInitialized { get; private set; }

    /// <summary>When more messages than this await a target's acknowledgement, the oldest is dropped.</summary>
    protected virtual int MaxPendingPerTarget => int.MaxValue;

    /// <summary>Sets the id after which the numbering continues. Only the first call counts.</summary>
    public virtual void InitializeAllocatedId(int startId)
    {
        if (AllocatedIdInitialized)
            return;
        _LastAllocatedId = startId;
        AllocatedIdInitialized = true;
    }

    public int AllocateId() => ++_LastAllocatedId;

    /// <summary>The highest persistent id that came from the actor, or 0.</summary>
    public int GetLastReceivedMessageId(int actorNr) => _ReceivedMessages.GetValueOrDefault(actorNr)?.HighestId ?? 0;

    /// <summary>The targets are the actors that must acknowledge a persistent message.</summary>
    public void SendMessage(object message, T parameters, IReadOnlyList<int> targetIds)
    {
        if (message is not IPersistentMessage persistent)
        {
            NetworkMessageSender.Send(message, parameters, forceDisableReliable: false);
            return;
        }

        if (!AllocatedIdInitialized)
            throw new InvalidOperationException("Allocated Id not Initialized");

        persistent.Id = AllocateId();
        NetworkMessageSender.Send(message, parameters, forceDisableReliable: true);
        foreach (int target in targetIds)
        {
            MakeRoomFor(target);
            _SentMessages.Add(new(persistent, parameters, target) { LastTryTimestamp = Clock.Current.TickCount });
        }

        _CurrentTimer ??= _TimerProvider.CreateTimer(ResendMessages, ResendCheckRateMs, 0);
    }

    public void ProcessMessage(object message, string userId, int actorNr)
    {
        if (message is DeliverySuccessfulMessage delivery)
        {
            StopResendingDeliveredMessage(new MessageUniqueId(delivery.MessageId, actorNr));
            return;
        }

        if (message is IPersistentMessage persistent)
        {
            // A duplicate is acknowledged too: it was sent because the first acknowledgement was lost.
            SendDeliverySuccessfulMessage(persistent.Id, actorNr);
            if (!_ReceivedMessages.TryGetValue(actorNr, out var received))
            {
                received = new ReceivedMessages();
                _ReceivedMessages.Add(actorNr, received);
            }

            if (!received.Add(persistent.Id))
                return;
        }

        _MessageProcessor.ProcessMessage(message.GetType(), message, new MessageHeader(actorNr, userId));
    }

    /// <summary>Drops the messages that an actor who has left would never acknowledge.</summary>
    public void StopResendingTo(int actorNr) => StopResending(entry => entry.TargetId == actorNr);

    public virtual void Dispose() => _TimerProvider.StopTimer(ref _CurrentTimer);

    protected abstract void SendDeliverySuccessfulMessage(int messageId, int actorNr);

    /// <summary>The parameters of the first send, limited to the one target that has not acknowledged it.</summary>
    protected virtual T ResendParameters(T parameters, int targetId) => parameters;

    static bool IsOverdue(PersistentMessageData<T> entry) => entry.SendAmountTimes > SendsOfAGoodConnection;

    void MakeRoomFor(int target)
    {
        if (_SentMessages.Count >= MaxPendingPerTarget && _SentMessages.Count(entry => entry.TargetId == target) >= MaxPendingPerTarget)
            _SentMessages.RemoveAt(_SentMessages.FindIndex(entry => entry.TargetId == target));
    }

    void ResendMessages()
    {
        int now = Clock.Current.TickCount;
        foreach (var entry in _SentMessages)
        {
            if (Maths.TicksBetween(entry.LastTryTimestamp, now) < ResendIntervalMs)
                continue;

            NetworkMessageSender.Send(entry.Message, ResendParameters(entry.Parameters, entry.TargetId), forceDisableReliable: true);
            entry.LastTryTimestamp = now;
        }

        _BadConnection.Value = _SentMessages.Exists(IsOverdue);
    }

    void StopResendingDeliveredMessage(MessageUniqueId delivered) =>
        StopResending(entry => entry.Id == delivered.MessageId && entry.TargetId == delivered.SenderId);

    void StopResending(Predicate<PersistentMessageData<T>> which)
    {
        _SentMessages.RemoveAll(which);
        if (_SentMessages.Count == 0)
            _TimerProvider.StopTimer(ref _CurrentTimer);
        _BadConnection.Value = _SentMessages.Exists(IsOverdue);
    }
}
