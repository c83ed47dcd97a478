using Quill.Composition;

namespace Quill.Tasks;

/// <summary>The hook of every start-up and context queue.</summary>
public static class TaskPreparation
{
    /// <summary>Called for each task on this thread just before it is prepared.</summary>
    [field: ThreadStatic]
    public static Action<Task>? Preparing { get; set; }

    /// <summary>Fills the task's dependency fields from the current container.</summary>
    public static void PrepareTask(Task task)
    {
        Preparing?.Invoke(task);
        CompositionRoot.Container.Inject(task);
    }
}
