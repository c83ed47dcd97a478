namespace TamberLib.TaskQueueLib;

/// <summary>A step of the shared library's <see cref="TaskQueue"/>.</summary>
public abstract class Task : Quill.Tasks.Task;

/// <summary>Runs tasks one after another and stops at the first failure. It is no task itself, so it cannot be nested.</summary>
public class TaskQueue
{
    readonly Quill.Tasks.TaskQueue _Tasks = [];

    public Action<Task>? OnBeforeTaskStart { get; set; }
    public Action? OnQueueComplete { get; set; }
    public Action<Task, Exception>? OnQueueFailed { get; set; }

    public void AddTask(Task task) => _Tasks.Add(task);

    public void RunQueue() => _Tasks.Run(
        _ => OnQueueComplete?.Invoke(),
        (failed, error) => OnQueueFailed?.Invoke((Task)failed, error),
        next => OnBeforeTaskStart?.Invoke((Task)next));
}
