namespace TamberLib.State.Modules;

/// <summary>The one queue that all ordered events of a shared logic share.</summary>
public interface IOrderedScheduledActionCaller
{
    void Schedule(Action? action);

    void Execute();
}

/// <inheritdoc/>
public sealed class OrderedScheduledActionCaller : IOrderedScheduledActionCaller
{
    /// <summary>Keeps listeners that schedule each other endlessly from blocking the frame for ever.</summary>
    const int MaxActionsInOneGo = 100_000;

    readonly Queue<Action> _ActionQueue = new();

    public void Schedule(Action? action)
    {
        if (action is not null)
            _ActionQueue.Enqueue(action);
    }

    public void Execute()
    {
        for (var count = 0; count < MaxActionsInOneGo && _ActionQueue.TryDequeue(out var action); count++)
            action();
    }
}

/// <summary>
/// An event that is delivered after the plain ones, in the order of scheduling, to the listeners at the time of scheduling.
/// </summary>
public sealed class OrderedScheduledAction(IOrderedScheduledActionCaller caller)
{
    Action? _Callbacks;

    public void Subscribe(Action method) => _Callbacks += method;
    [UnusedByGame]
    public void Unsubscribe(Action method) => _Callbacks -= method;
    public void Schedule() => caller.Schedule(_Callbacks);
}

/// <summary>
/// An event that is delivered after the plain ones, in the order of scheduling, to the listeners at the time of delivery.
/// </summary>
public sealed class OrderedScheduledAction<T>(IOrderedScheduledActionCaller caller)
{
    Action<T>? _Callbacks;

    public void Subscribe(Action<T> method) => _Callbacks += method;
    public void Unsubscribe(Action<T> method) => _Callbacks -= method;
    public void Schedule(T param) => caller.Schedule(() => _Callbacks?.Invoke(param));
}

/// <inheritdoc cref="OrderedScheduledAction{T}"/>
public sealed class OrderedScheduledAction<T1, T2>(IOrderedScheduledActionCaller caller)
{
    Action<T1, T2>? _Callbacks;

    public void Subscribe(Action<T1, T2> method) => _Callbacks += method;
    public void Unsubscribe(Action<T1, T2> method) => _Callbacks -= method;
    public void Schedule(T1 param1, T2 param2) => caller.Schedule(() => _Callbacks?.Invoke(param1, param2));
}
