using System.Runtime.ExceptionServices;

namespace Quill.Signals;

abstract class SignalChannel
{
    public abstract void Remove(object identifier);
}

/// <summary>The subscribers of one signal type on one bus.</summary>
sealed class SignalChannel<TSignal> : SignalChannel
{
    readonly List<object> _Identifiers = [];
    readonly Queue<(object Identifier, Action<TSignal>? Callback)> _Changes = new();

    /// <summary>Replaced and never changed, so a delivery keeps its list even when a nested one applies the waiting changes.</summary>
    Action<TSignal>[] _Callbacks = [];
    int _Deliveries;

    public int Count => _Callbacks.Length;

    public void Add(Action<TSignal> callback, object identifier) => ApplyOrQueue(identifier, callback);

    public override void Remove(object identifier) => ApplyOrQueue(identifier, null);

    public void Deliver(TSignal signal)
    {
        _Deliveries++;
        try
        {
            foreach (var callback in _Callbacks)
                callback(signal);
        }
        finally
        {
            _Deliveries--;
            if (_Changes.Count > 0)
                ApplyChanges();
        }
    }

    void ApplyOrQueue(object identifier, Action<TSignal>? callback)
    {
        if (_Deliveries > 0)
            _Changes.Enqueue((identifier, callback));
        else
            Apply(identifier, callback);
    }

    void ApplyChanges()
    {
        ExceptionDispatchInfo? firstError = null;
        while (_Changes.TryDequeue(out var change))
        {
            try
            {
                Apply(change.Identifier, change.Callback);
            }
            catch (ArgumentException error)
            {
                firstError ??= ExceptionDispatchInfo.Capture(error);
            }
        }

        firstError?.Throw();
    }

    void Apply(object identifier, Action<TSignal>? callback)
    {
        var place = _Identifiers.IndexOf(identifier);
        if (callback is not null)
        {
            if (place >= 0)
                throw new ArgumentException($"{identifier.GetType().Name} is already subscribed to {typeof(TSignal).Name}.");
            _Identifiers.Add(identifier);
            _Callbacks = [.. _Callbacks, callback];
        }
        else if (place >= 0)
        {
            _Identifiers.RemoveAt(place);
            _Callbacks = [.. _Callbacks.AsSpan(0, place), .. _Callbacks.AsSpan(place + 1)];
        }
    }
}
