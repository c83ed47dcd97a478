using System.Collections;
using Quill.Tasks;
using Quill.Toolbox;

namespace Quill.Hosting;

/// <summary>A task whose work is a routine: it completes when that ends, and fails when that throws.</summary>
public abstract class FiberTask : Task
{
    [Dependency] protected readonly VantorEventProvider _VantorEventProvider = null!;

    public override void Run()
    {
        // A routine also ends when it is stopped because the program closes, and the list must not continue then.
        var reachedEnd = false;
        var routine = _VantorEventProvider.Start(Work());
        routine.Then(() =>
        {
            if (routine.Error is { } error)
                FailWith(error);
            else if (reachedEnd)
                OnComplete(this);
        });

        IEnumerator Work()
        {
            yield return RoutineTask();
            reachedEnd = true;
        }
    }

    protected abstract IEnumerator RoutineTask();
}

/// <summary>Completes after this many frames.</summary>
public class SkipFramesTask(int framesCount) : FiberTask
{
    protected override IEnumerator RoutineTask()
    {
        for (var i = 0; i < framesCount; i++)
            yield return Wait.NextFrame;
    }
}

/// <summary>Completes after this many seconds of real time.</summary>
public class DelayTask(float delay) : FiberTask
{
    protected override IEnumerator RoutineTask()
    {
        yield return Wait.RealSeconds(delay);
    }
}
