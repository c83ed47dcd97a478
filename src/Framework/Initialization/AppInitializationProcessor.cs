using Quill.Composition;
using Quill.Tasks;

namespace Quill.Initialization;

/// <summary>Owns the list of tasks that starts an application.</summary>
public abstract class AppInitializationProcessor
{
    public bool Completed { get; private set; }

    /// <summary>True when the list has run and no context is being loaded or left.</summary>
    public bool IsSettled => Completed && !CompositionRoot.Container.Require<CompositionRoot>().SwitchInProgress;

    /// <summary>The task and exception that stopped the start-up, if any.</summary>
    public (Task Task, Exception Exception)? Failure { get; private set; }

    protected abstract TaskQueue InitializationTasks { get; }

    public void InitializeApplication() => RunTasks(InitializationTasks);

    protected virtual void RunTasks(TaskQueue taskQueue) => taskQueue.Run(_ => Completed = true, TaskFailed, PrepareTaskBeforeRun);

    protected virtual void PrepareTaskBeforeRun(Task task) { }

    /// <summary>
    /// The start-up has stopped for good and the log says why. Override this to inform the player and offer a way to continue.
    /// </summary>
    protected virtual void OnInitializationFailed(Task task, Exception exception) { }

    void TaskFailed(Task task, Exception exception)
    {
        if (task.FailedInBackground)
        {
            Log.Warning($"The start-up goes on without {task}: {exception.Message}");
            return;
        }

        Log.Error($"The start-up stopped at {task}: {exception.GetType().Name}: {exception.Message}");
        Failure = (task, exception);
        OnInitializationFailed(task, exception);
    }
}
