using Quill.Hosting;

namespace Zeph.Net;

/// <summary>Waits until the clock agrees with the room's.</summary>
public sealed class SynchronizeTimeTask(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly TimeSynchronizationService _Time = null!;

    protected override void RunTimeoutTask()
    {
        _Time.OnTimeSynchronized += Synchronized;
        _Time.SynchronizeTime();
    }

    protected override void TaskFailedByTimeout() => _Time.OnTimeSynchronized -= Synchronized;

    void Synchronized()
    {
        _Time.OnTimeSynchronized -= Synchronized;
        OnComplete(this);
    }
}
