namespace TamberLib.State.Modules;

/// <summary>The list that plain events join when they are created. Invoking it delivers them, oldest event first.</summary>
public interface IScheduledActionCaller
{
    Action? OnExecuteScheduled { get; set; }
}

/// <summary>
/// A plain event of a module. A command only schedules it; listeners are called after the command, so they may send commands themselves. If
/// they schedule the same event again, it is delivered in the same pass. If a listener throws, the remaining deliveries are dropped.
/// </summary>
public abstract class ScheduledActionBase<TArguments>
{
    readonly List<TArguments> _Calls = [];
    bool _InExec;

    private protected ScheduledActionBase(IScheduledActionCaller manager) => manager.OnExecuteScheduled += Execute;

    private protected void Add(TArguments arguments) => _Calls.Add(arguments);

    private protected abstract void Deliver(TArguments arguments);

    void Execute()
    {
        if (_InExec)
            return;

        _InExec = true;
        try
        {
            for (var i = 0; i < _Calls.Count; i++)
                Deliver(_Calls[i]);
        }
        finally
        {
            _Calls.Clear();
            _InExec = false;
        }
    }
}

/// <inheritdoc/>
public sealed class ScheduledAction(IScheduledActionCaller manager) : ScheduledActionBase<ValueTuple>(manager)
{
    Action? _Callbacks;

    public void Subscribe(Action method) => _Callbacks += method;
    [UnusedByGame]
    public void Unsubscribe(Action method) => _Callbacks -= method;
    public void Schedule() => Add(default);

    private protected override void Deliver(ValueTuple call) => _Callbacks?.Invoke();
}

/// <inheritdoc/>
public sealed class ScheduledAction<T>(IScheduledActionCaller manager) : ScheduledActionBase<T>(manager)
{
    Action<T>? _Callbacks;

    public void Subscribe(Action<T> method) => _Callbacks += method;
    public void Unsubscribe(Action<T> method) => _Callbacks -= method;
    public void Schedule(T param) => Add(param);

    private protected override void Deliver(T call) => _Callbacks?.Invoke(call);
}

/// <inheritdoc/>
public sealed class ScheduledAction<T1, T2>(IScheduledActionCaller manager) : ScheduledActionBase<(T1, T2)>(manager)
{
    Action<T1, T2>? _Callbacks;

    public void Subscribe(Action<T1, T2> method) => _Callbacks += method;
    public void Unsubscribe(Action<T1, T2> method) => _Callbacks -= method;
    public void Schedule(T1 param1, T2 param2) => Add((param1, param2));

    private protected override void Deliver((T1, T2) call) => _Callbacks?.Invoke(call.Item1, call.Item2);
}

/// <inheritdoc/>
public sealed class ScheduledAction<T1, T2, T3>(IScheduledActionCaller manager) : ScheduledActionBase<(T1, T2, T3)>(manager)
{
    Action<T1, T2, T3>? _Callbacks;

    public void Subscribe(Action<T1, T2, T3> method) => _Callbacks += method;
    [UnusedByGame]
    public void Unsubscribe(Action<T1, T2, T3> method) => _Callbacks -= method;
    public void Schedule(T1 param1, T2 param2, T3 param3) => Add((param1, param2, param3));

    private protected override void Deliver((T1, T2, T3) call) => _Callbacks?.Invoke(call.Item1, call.Item2, call.Item3);
}

/// <inheritdoc/>
public sealed class ScheduledAction<T1, T2, T3, T4>(IScheduledActionCaller manager) : ScheduledActionBase<(T1, T2, T3, T4)>(manager)
{
    Action<T1, T2, T3, T4>? _Callbacks;

    public void Subscribe(Action<T1, T2, T3, T4> method) => _Callbacks += method;
    [UnusedByGame]
    public void Unsubscribe(Action<T1, T2, T3, T4> method) => _Callbacks -= method;
    public void Schedule(T1 param1, T2 param2, T3 param3, T4 param4) => Add((param1, param2, param3, param4));

    private protected override void Deliver((T1, T2, T3, T4) call) => _Callbacks?.Invoke(call.Item1, call.Item2, call.Item3, call.Item4);
}
