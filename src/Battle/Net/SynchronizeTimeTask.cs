/*
 * Asks TimeSynchronizationService for a synchronisation and completes on its event, while the
 * handler is removed on success and on timeout alike.
 */
using Quill.Hosting;

namespace Zeph.Net;

/// <summary>Waits until the clock agrees with the room's.</summary>
public sealed class SynchronizeTimeTask(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly TimeSynchronizationService _TimeSynchronizationService = null!;

    protected override void RunTimeoutTask()
    {
        // Subscribed before the request, so that an answer raised within the call itself still
        // completes the task.
        _TimeSynchronizationService.OnTimeSynchronized += OnSynchronized;
        _TimeSynchronizationService.SynchronizeTime();
    }

    protected override void TaskFailedByTimeout() => _TimeSynchronizationService.OnTimeSynchronized -= OnSynchronized;

    void OnSynchronized()
    {
        _TimeSynchronizationService.OnTimeSynchronized -= OnSynchronized;
        OnComplete(this);
    }
}
