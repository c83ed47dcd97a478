namespace Quill.BehaviourTrees;

[UnusedByGame]
public enum TaskStatus { Idle, Running, Success, Failure }

/// <summary>A node of a behaviour tree, which is built in code from the root down.</summary>
[UnusedByGame(Instead = "Vantor.Behaviour.Node")]
public abstract class Task
{
    readonly List<Task> _Children = [];
    bool _Initialized;

    public BehaviourTree? BehaviourTree { get; private protected set; }

    public TaskStatus Status { get; private set; }

    public IReadOnlyList<Task> Children => _Children;

    protected Blackboard? Blackboard => BehaviourTree?.Blackboard;

    public T AddChild<T>(T child) where T : Task
    {
        child.BehaviourTree = BehaviourTree ?? throw new InvalidOperationException($"{GetType().Name} belongs to no tree yet.");
        _Children.Add(child);
        BehaviourTree.RegisterTask(child);
        OnChildAdded(child);
        return child;
    }

    public T AddChild<T>() where T : Task, new() => AddChild(new T());

    public void Initialize()
    {
        if (!_Initialized)
            Init();
        _Initialized = true;
    }

    public TaskStatus UpdateTask()
    {
        Initialize();
        if (Status is not TaskStatus.Running)
            Begin();
        Status = Run();
        if (Status is TaskStatus.Running)
            BehaviourTree?.NotifyOnTaskRun(this);
        return Status;
    }

    public void ExitTask()
    {
        Exit();
        Status = TaskStatus.Idle;
    }

    /// <summary>Never returns <see cref="TaskStatus.Idle"/>.</summary>
    public abstract TaskStatus Run();

    /// <summary>Called before the very first update.</summary>
    protected virtual void Init() { }

    /// <summary>Called before an update that does not continue a run.</summary>
    protected virtual void Begin() { }

    /// <summary>Called after the tick in which a run of several ticks has ended or was no longer reached.</summary>
    protected virtual void Exit() { }

    protected virtual void OnChildAdded(Task child) { }
}
