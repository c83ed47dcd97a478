namespace Quill.Timing;

/// <summary>Runs code at a tick count. A predictive action may run up to one check early, and is never a whole check late.</summary>
public interface IScheduledActionsProvider
{
    /// <summary>Never runs the action inside this call.</summary>
    IScheduledAction ScheduleDelayedAction(Action callback, int delayTimeMs, bool predictive);

    /// <summary>Runs the action inside this call if its time has come.</summary>
    IScheduledAction ScheduleTimestampAction(Action callback, int executeTimeMs, bool predictive);

    /// <summary>Whether the action was still waiting.</summary>
    bool CancelScheduledAction(IScheduledAction action);
}

/// <summary>Something that waits for its tick count.</summary>
public interface IScheduledAction
{
    int ExecuteTimestamp { get; }
    bool Predictive { get; }

    void Invoke();
}

/// <summary>A callback that waits for its tick count.</summary>
public sealed class ScheduledAction(Action? action, int executeTimestamp, bool predictive) : IScheduledAction
{
    public int ExecuteTimestamp => executeTimestamp;
    public bool Predictive => predictive;

    public void Invoke() => action?.Invoke();

    public override string ToString() => $"scheduled action, no args, execute timestamp {ExecuteTimestamp}";
}
