using Quill.Tasks;

namespace Quill.Composition;

/// <summary>A phase of the application, such as the port or a battle, with the tasks that set it up and take it down.</summary>
public abstract class CompositionRootContext
{
    /// <summary>A queue can be run only once, so every read creates a new one.</summary>
    protected virtual TaskQueue LoadTasks => [];

    protected virtual TaskQueue UnloadTasks => [];

    public void Load(Action? completeCallback, Action<Task, Exception>? failedCallback) =>
        RunTasks(() => LoadTasks, completeCallback, failedCallback);

    public void Unload(Action? completeCallback, Action<Task, Exception>? failedCallback) =>
        RunTasks(() => UnloadTasks, completeCallback, failedCallback);

    protected virtual void PrepareTaskBeforeRun(Task task) { }

    void RunTasks(Func<TaskQueue> build, Action? completeCallback, Action<Task, Exception>? failedCallback)
    {
        CreateQueue(build).Run(_ => completeCallback?.Invoke(), Failed, PrepareTaskBeforeRun);

        void Failed(Task task, Exception exception)
        {
            if (task.FailedInBackground)
                Log.Warning($"{GetType().Name} goes on without {task}: {exception.Message}");
            else
                failedCallback?.Invoke(task, exception);
        }
    }

    /// <summary>An exception while a list is created must end the switch like any other failure.</summary>
    static TaskQueue CreateQueue(Func<TaskQueue> build)
    {
        try
        {
            return build();
        }
        catch (Exception exception)
        {
            return [new CustomTask(() => System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(exception))];
        }
    }
}
