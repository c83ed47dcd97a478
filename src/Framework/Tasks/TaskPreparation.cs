using Quill.Composition;

namespace Quill.Tasks;

/// <summary>The hook of every start-up and context queue.</summary>
public static class TaskPreparation
{
    /// <summary>Fills the task's dependency fields from the container that is current now.</summary>
    public static void PrepareTask(Task task) => CompositionRoot.Container.Inject(task);
}
