namespace Quill.BehaviourTrees;

/// <summary>A small tree for scripted units, which needs no content and no window. Its first child is its root.</summary>
[UnusedByGame(Instead = "Vantor.Behaviour.Tree")]
public sealed class BehaviourTree : Task
{
    readonly List<Task> _Tasks = [];
    readonly List<Task> _CurrentRunningTasks = [];
    long _LastRunTime;

    public BehaviourTree() => BehaviourTree = this;

    /// <summary>All tasks except the tree itself, in the order in which they were added.</summary>
    public IReadOnlyList<Task> Tasks => _Tasks;

    public new Blackboard? Blackboard { get; set; }

    /// <summary>Real seconds between the last two runs; at the first run, since the start of the calendar.</summary>
    public float DeltaTime { get; private set; }

    public override TaskStatus Run()
    {
        long now = Clock.Current.UtcNow.Ticks;
        DeltaTime = (float)(now - _LastRunTime) / TimeSpan.TicksPerSecond;
        _LastRunTime = now;

        _CurrentRunningTasks.Clear();
        foreach (var task in _Tasks)
        {
            if (task.Status is TaskStatus.Running)
                _CurrentRunningTasks.Add(task);
        }

        var result = Children[0].UpdateTask();
        foreach (var task in _CurrentRunningTasks)
            task.ExitTask();
        return result;
    }

    internal void RegisterTask(Task task) => _Tasks.Add(task);

    internal void NotifyOnTaskRun(Task task) => _CurrentRunningTasks.Remove(task);
}

/// <summary>The values that the tasks of a tree share.</summary>
[UnusedByGame(Instead = "Vantor.Behaviour.Blackboard")]
public sealed class Blackboard
{
    readonly Dictionary<string, object?> _Container = [];

    /// <summary>Null for a missing key.</summary>
    public object? Get(string key) => _Container.GetValueOrDefault(key);

    /// <summary>Throws for a value of another type, and for a missing one if <typeparamref name="T"/> is a value type.</summary>
    public T? Get<T>(string key) => (T?)Get(key);

    public void Set(string key, object? value) => _Container[key] = value;
}
