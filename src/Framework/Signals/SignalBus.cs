using System.Runtime.CompilerServices;

namespace Quill.Signals;

/// <summary>
/// Delivers a signal to the subscribers of its type: at once, in the order in which they subscribed, on the caller's stack.
/// </summary>
/// <remarks> The key is the type named in the call, not the payload's run-time class. Subscribing to or unsubscribing from a type while it
/// is being delivered takes effect when that delivery ends. An exception from a subscriber ends the delivery and reaches the caller.
/// </remarks>
public sealed class SignalBus
{
    static int _TypeCount;

    /// <summary>The channels of each subscriber. Projectiles come and go by the hundred, and have none.</summary>
    readonly Dictionary<object, List<SignalChannel>> _ChannelsOf = [];

    SignalChannel?[] _Channels = [];
    int _TraceDepth;

    /// <summary>Raised for every signal just before it is delivered. It boxes the payload, so it is for debugging tools only.</summary>
    public event Action<SignalTrace>? Trace;

    /// <summary>An identifier, usually the subscriber itself, can have one subscription for each type.</summary>
    public void Subscribe<TSignal>(Action<TSignal> callback, object identifier)
    {
        ArgumentNullException.ThrowIfNull(callback);
        ArgumentNullException.ThrowIfNull(identifier);
        var number = Numbered<TSignal>.Number;
        if (number >= _Channels.Length)
            Array.Resize(ref _Channels, 2 * number + 16);
        var channel = (SignalChannel<TSignal>)(_Channels[number] ??= new SignalChannel<TSignal>());
        channel.Add(callback, identifier);
        if (!_ChannelsOf.TryGetValue(identifier, out var channels))
        {
            channels = [];
            _ChannelsOf[identifier] = channels;
        }

        channels.Add(channel);
    }

    public void UnSubscribe<TSignal>(object identifier)
    {
        ArgumentNullException.ThrowIfNull(identifier);
        if (ChannelOf<TSignal>() is not { } channel || !_ChannelsOf.TryGetValue(identifier, out var channels) || !channels.Remove(channel))
            return;
        channel.Remove(identifier);
        if (channels.Count == 0)
            _ChannelsOf.Remove(identifier);
    }

    public void UnSubscribeFromAll(object identifier)
    {
        ArgumentNullException.ThrowIfNull(identifier);
        if (!_ChannelsOf.Remove(identifier, out var channels))
            return;
        foreach (var channel in channels)
            channel.Remove(identifier);
    }

    public void FireSignal<TSignal>(TSignal signal)
    {
        if (Trace is null)
            ChannelOf<TSignal>()?.Deliver(signal);
        else
            FireTraced(signal);
    }

    void FireTraced<TSignal>(TSignal signal)
    {
        var channel = ChannelOf<TSignal>();
        Trace?.Invoke(new SignalTrace(typeof(TSignal), signal, _TraceDepth, channel?.Count ?? 0));
        _TraceDepth++;
        try
        {
            channel?.Deliver(signal);
        }
        finally
        {
            _TraceDepth--;
        }
    }

    SignalChannel<TSignal>? ChannelOf<TSignal>()
    {
        var number = Numbered<TSignal>.Number;
        return number < _Channels.Length ? Unsafe.As<SignalChannel<TSignal>>(_Channels[number]) : null;
    }

    static class Numbered<TSignal>
    {
        public static readonly int Number = Interlocked.Increment(ref _TypeCount) - 1;
    }
}

/// <summary>A signal about to be delivered. Its depth is the number of deliveries during which it was fired.</summary>
public readonly record struct SignalTrace(Type Type, object? Payload, int Depth, int Subscribers);
