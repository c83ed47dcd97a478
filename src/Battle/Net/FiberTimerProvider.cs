using Quill.Timing;

namespace Quill.Net;

/// <summary>The timers of one context, on the frame's clock. They all stop with the context.</summary>
public sealed class FiberTimerProvider : ITimerProvider, IDisposable
{
    readonly TimerScope _Timers = new(new ClockTimerProvider(Clock.Current));

    public object CreateTimer(Action callback, int intervalMs, int dueTimeMs) => _Timers.CreateTimer(callback, intervalMs, dueTimeMs);

    public object ScheduledAction(Action callback, int dueTimeMs) => _Timers.ScheduledAction(callback, dueTimeMs);

    public void StopTimer(ref object? timer) => _Timers.StopTimer(ref timer);

    public void Dispose() => _Timers.Dispose();
}
