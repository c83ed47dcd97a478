using Quill.Hosting;
using Quill.Online.Rooms;
using VantorDI;

namespace Zeph.Net;

/// <summary>Waits until the clock agrees with the room's. Where there is no room, the battle's time begins now, on this device.</summary>
public sealed class SynchronizeTimeTask(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly TimeSynchronizationService _Time = null!;
    [Dependency] readonly IMessageSender? _Room;

    protected override void RunTimeoutTask()
    {
        _Time.OnTimeSynchronized += Synchronized;
        if (_Room is null)
            _Time.BeginWithoutRoom();
        else
            _Time.SynchronizeTime();
    }

    protected override void TaskFailedByTimeout() => _Time.OnTimeSynchronized -= Synchronized;

    void Synchronized()
    {
        _Time.OnTimeSynchronized -= Synchronized;
        OnComplete(this);
    }
}
