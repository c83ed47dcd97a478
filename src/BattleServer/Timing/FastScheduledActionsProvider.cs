/*
 * Keeps waiting actions in a list and checks it every 100 ms on a shared timer. Enqueue starts the
 * timer if none is running, and the first check that finds the list empty stops it. Being in the
 * list is what makes an action pending: cancelling removes it, and a check runs only what it could
 * still remove.
 */
namespace Quill.Timing;

/// <summary>Serves any number of waiting actions with one timer, which runs only while there are any.</summary>
public sealed class FastScheduledActionsProvider : IScheduledActionsProvider, IDisposable
{
    public const int ScheduledActionsCheckRateMs = 100;

    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly ILogger _Logger = null!;

    readonly List<IScheduledAction> _ScheduledActions = [];
    readonly List<IScheduledAction> _ScheduledActionsToExecuteBuffer = [];
    object? _ScheduledActionsTimer;

    public IScheduledAction ScheduleDelayedAction(Action callback, int delayTimeMs, bool predictive) =>
        Enqueue(new ScheduledAction(callback, unchecked(Clock.Current.TickCount + delayTimeMs), predictive));

    public IScheduledAction ScheduleTimestampAction(Action callback, int executeTimeMs, bool predictive)
    {
        var action = new ScheduledAction(callback, executeTimeMs, predictive);
        if (!TimestampPassed(action, Clock.Current.TickCount))
            return Enqueue(action);

        // Runs without Run's catch, so an exception from the callback reaches the caller.
        action.Invoke();
        return action;
    }

    public bool CancelScheduledAction(IScheduledAction action) => _ScheduledActions.Remove(action);

    public void Dispose() => _TimerProvider.StopTimer(ref _ScheduledActionsTimer);

    /// <summary>
    /// A predictive action is due if its time comes before or at the next check. For a timestamp of
    /// 1050, the check at 1000 runs it, as 1100 is past it; one that is not predictive waits for
    /// the check at 1100.
    /// </summary>
    static bool TimestampPassed(IScheduledAction action, int now) =>
        Maths.TicksBetween(action.ExecuteTimestamp, action.Predictive ? unchecked(now + ScheduledActionsCheckRateMs) : now) >= 0;

    ScheduledAction Enqueue(ScheduledAction action)
    {
        _ScheduledActions.Add(action);
        _ScheduledActionsTimer ??= _TimerProvider.CreateTimer(RunDueActions, ScheduledActionsCheckRateMs, 0);
        return action;
    }

    void RunDueActions()
    {
        if (_ScheduledActions.Count == 0)
        {
            // Also sets the handle to null, without which Enqueue would not start a new timer.
            _TimerProvider.StopTimer(ref _ScheduledActionsTimer);
            return;
        }

        int now = Clock.Current.TickCount;
        // Due actions are collected first because callbacks may schedule or cancel others, and
        // changing the list during its own enumeration would throw.
        foreach (var action in _ScheduledActions)
        {
            if (TimestampPassed(action, now))
                _ScheduledActionsToExecuteBuffer.Add(action);
        }

        foreach (var action in _ScheduledActionsToExecuteBuffer)
        {
            // An action earlier in this check may have cancelled this one.
            if (_ScheduledActions.Remove(action))
                Run(action);
        }

        _ScheduledActionsToExecuteBuffer.Clear();
    }

    void Run(IScheduledAction action)
    {
        // A failing action must not keep the later ones from running or the buffer from being
        // cleared.
        try
        {
            action.Invoke();
        }
        catch (Exception error)
        {
            _Logger.LogError(error);
        }
    }
}
