namespace Quill.Timing;

/// <summary>Timers in real milliseconds. They call back on their owner's thread, never two at once.</summary>
public interface ITimerProvider
{
    /// <summary>Calls back first after the due time plus one interval, then every interval.</summary>
    object CreateTimer(Action callback, int intervalMs, int dueTimeMs);

    /// <summary>Calls back once.</summary>
    object ScheduledAction(Action callback, int dueTimeMs);

    /// <summary>Stops the timer and clears the handle. Ignores an empty handle, and throws for another provider's.</summary>
    void StopTimer(ref object? timer);
}
