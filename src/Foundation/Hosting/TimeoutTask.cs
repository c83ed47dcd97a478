using Quill.Tasks;
using Quill.Toolbox;

namespace Quill.Hosting;

/// <summary>Work with a time limit in game seconds: whichever ends first decides the result.</summary>
public abstract class TimeoutTask : Task
{
    [Dependency] protected readonly VantorEventProvider _VantorEventProvider = null!;

    readonly float _SecondsTimeout;
    Routine? _Timer;

    protected TimeoutTask(float secondsTimeout)
    {
        _SecondsTimeout = secondsTimeout;
        OnComplete += _ => _Timer?.Stop();
        OnFailed += (_, _) => _Timer?.Stop();
    }

    public override void Run()
    {
        _Timer = _VantorEventProvider.DelayedAction(_SecondsTimeout, TimeOut);
        RunTimeoutTask();
    }

    protected abstract void RunTimeoutTask();

    /// <summary>Override this to stop what the work was waiting for.</summary>
    protected virtual void TaskFailedByTimeout() { }

    void TimeOut()
    {
        try
        {
            TaskFailedByTimeout();
        }
        finally
        {
            OnFailed(this, new TimeoutException(_SecondsTimeout));
        }
    }

    public sealed class TimeoutException(float seconds) : Exception($"There was no answer within {seconds:0} seconds.");
}
