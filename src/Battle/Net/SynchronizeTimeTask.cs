using Quill.Hosting;

namespace Zeph.Net;

/// <summary>Waits until the clock agrees with the room's.</summary>
public sealed class SynchronizeTimeTask(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly TimeSynchronizationService _Time = null!;

    protected override void RunTimeoutTask()
    {
        _Time.OnTimeSynchronized += OnSynchronized;
        _Time.SynchronizeTime();
    }

    protected override void TaskFailedByTimeout() => _Time.OnTimeSynchronized -= OnSynchronized;

    void OnSynchronized()
    {
        _Time.OnTimeSynchronized -= OnSynchronized;
        OnComplete(this);
    }
}
