/*
 * Lets subscribers be called later, at a moment that the given caller picks: Schedule hands it a
 * closure that invokes the callbacks.
 */
namespace TamberLib.State.Modules;

/// <inheritdoc cref="OrderedScheduledAction{T}"/>
[UnusedByGame]
public sealed class OrderedScheduledAction<T1, T2, T3>(IOrderedScheduledActionCaller caller)
{
    Action<T1, T2, T3>? _Callbacks;

    public void Subscribe(Action<T1, T2, T3> method) => _Callbacks += method;
    public void Unsubscribe(Action<T1, T2, T3> method) => _Callbacks -= method;
    /// <summary>
    /// The arguments are fixed now, but the subscribers are looked up when the closure runs.
    /// Whoever unsubscribes in between is not called, and without subscribers nothing happens.
    /// </summary>
    public void Schedule(T1 param1, T2 param2, T3 param3) => caller.Schedule(() => _Callbacks?.Invoke(param1, param2, param3));
}

/// <inheritdoc cref="OrderedScheduledAction{T}"/>
[UnusedByGame]
public sealed class OrderedScheduledAction<T1, T2, T3, T4>(IOrderedScheduledActionCaller caller)
{
    Action<T1, T2, T3, T4>? _Callbacks;

    public void Subscribe(Action<T1, T2, T3, T4> method) => _Callbacks += method;
    public void Unsubscribe(Action<T1, T2, T3, T4> method) => _Callbacks -= method;
    public void Schedule(T1 param1, T2 param2, T3 param3, T4 param4) =>
        caller.Schedule(() => _Callbacks?.Invoke(param1, param2, param3, param4));
}
