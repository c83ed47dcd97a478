using System.Collections;
using Quill.Tasks;
using Quill.Toolbox;
using VantorDI;

namespace Quill.Hosting;

/// <summary>A task whose work is a routine: it completes when that ends, and fails when that throws.</summary>
public abstract class FiberTask : Task
{
    [Dependency] protected readonly VantorEventProvider _VantorEventProvider = null!;

    public override void Run()
    {
        // A routine is also done when the closing program stops it, and the list must not go on then.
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

/// <summary>Completes so many frames later.</summary>
public class SkipFramesTask(int framesCount) : FiberTask
{
    protected override IEnumerator RoutineTask()
    {
        for (var i = 0; i < framesCount; i++)
            yield return Wait.NextFrame;
    }
}

/// <summary>Completes after so many seconds of real time.</summary>
public class DelayTask(float delay) : FiberTask
{
    protected override IEnumerator RoutineTask()
    {
        yield return Wait.RealSeconds(delay);
    }
}
