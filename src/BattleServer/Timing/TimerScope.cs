/*
 * Wraps the host's timers in handles of its own and keeps the running ones in a set, so that
 * Dispose can stop whatever is left. A timer leaves the set when it is stopped or, if it fires
 * once, just before its callback.
 */
namespace Quill.Timing;

/// <summary>The timers of one room, provided by its host. Disposing stops them all, so that none can keep a closed room alive.</summary>
public sealed class TimerScope(ITimerProvider host) : ITimerProvider, IDisposable
{
    readonly HashSet<ScopedTimer> _Running = [];
    bool _Disposed;

    public object CreateTimer(Action callback, int intervalMs, int dueTimeMs) =>
        Start(_ => host.CreateTimer(callback, intervalMs, dueTimeMs));

    public object ScheduledAction(Action callback, int dueTimeMs) => Start(timer => host.ScheduledAction(
        () =>
        {
            _Running.Remove(timer);
            callback();
        },
        dueTimeMs));

    public void StopTimer(ref object? timer)
    {
        if (timer is not (null or ScopedTimer))
            throw new ArgumentException("This is not the handle of a room's timer.", nameof(timer));

        // Only a timer still in the set reaches the host, so stopping one that has fired or was
        // already stopped just clears the caller's handle.
        if (timer is ScopedTimer scoped && _Running.Remove(scoped))
            host.StopTimer(ref scoped.HostHandle);
        timer = null;
    }

    public void Dispose()
    {
        _Disposed = true;
        foreach (var timer in _Running)
            host.StopTimer(ref timer.HostHandle);
        _Running.Clear();
    }

    ScopedTimer Start(Func<ScopedTimer, object> start)
    {
        var timer = new ScopedTimer();
        // After disposal the caller still gets a valid handle, but the host is never asked and the
        // callback never runs.
        if (_Disposed)
            return timer;

        _Running.Add(timer);
        timer.HostHandle = start(timer);
        return timer;
    }

    sealed class ScopedTimer
    {
        public object? HostHandle;
    }
}
