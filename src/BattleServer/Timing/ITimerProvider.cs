namespace Quill.Timing;

/// <summary>Timers in real milliseconds. They call back on their owner's thread, never two at once.</summary>
public interface ITimerProvider
{
    /// <summary>Calls back first after the due time plus one interval, then every interval.</summary>
    object CreateTimer(Action callback, int intervalMs, int dueTimeMs);

    /// <summary>Calls back once.</summary>
    object ScheduledAction(Action callback, int dueTimeMs);

    /// <summary>Stops the timer and empties the handle. An empty handle is ignored, another provider's refused.</summary>
    void StopTimer(ref object? timer);
}
