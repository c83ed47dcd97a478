namespace Quill.Timing;

/// <summary>Timers on a clock. They run when the clock's owner runs its timers, and their exceptions are logged there.</summary>
public sealed class ClockTimerProvider(Clock clock) : ITimerProvider
{
    public object CreateTimer(Action callback, int intervalMs, int dueTimeMs) =>
        Start(callback, (long)dueTimeMs + intervalMs, TimeSpan.FromMilliseconds(Math.Max(intervalMs, 1)));

    public object ScheduledAction(Action callback, int dueTimeMs) => Start(callback, dueTimeMs, Timeout.InfiniteTimeSpan);

    public void StopTimer(ref object? timer)
    {
        if (timer is not (null or ITimer))
            throw new ArgumentException("This is not the handle of a clock's timer.", nameof(timer));

        (timer as ITimer)?.Dispose();
        timer = null;
    }

    ITimer Start(Action callback, long firstMs, TimeSpan period) =>
        clock.CreateTimer(_ => callback(), null, TimeSpan.FromMilliseconds(Math.Max(firstMs, 0)), period);
}
