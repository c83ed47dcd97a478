using VantorDI;

namespace Quill.Tasks;

/// <summary>Runs a feature's queue and completes with it.</summary>
public class LoadFeature(TaskQueue featureTasks) : Task
{
    public override void Run() => featureTasks.Run(_ => OnComplete(this), OnFailed, TaskPreparation.PrepareTask);
}

/// <summary>Starts a feature's queue and completes at once. A failure in it is reported, but stops nothing else.</summary>
public class LoadFeatureParallel(TaskQueue featureTasks) : Task
{
    public override void Run()
    {
        var report = OnFailed;
        featureTasks.Run(null, ReportFailure, TaskPreparation.PrepareTask);
        OnComplete(this);

        void ReportFailure(Task failed, Exception exception)
        {
            failed.FailedInBackground = true;
            report(failed, exception);
        }
    }
}

/// <summary>Runs the first queue if the selector returns true when its turn comes, and the second otherwise.</summary>
public class ConditionalTask(Func<Container, bool> selector, TaskQueue defaultTasks, TaskQueue otherTasks) : Task
{
    [Dependency] readonly Container _Container = null!;

    public override void Run() =>
        (selector(_Container) ? defaultTasks : otherTasks).Run(_ => OnComplete(this), OnFailed, TaskPreparation.PrepareTask);
}
