namespace Vantor.Behaviour;

/// <summary>The result of a tick. A parent passes over an <see cref="Optional"/> child as if it were absent.</summary>
public enum Status { Failure = 0, Success = 1, Running = 2, Optional = 5 }

/// <summary>
/// One line of a behaviour tree. A tree file creates it by its class's name and sets its public properties; one of the type
/// <see cref="Variable{T}"/> takes a constant or a variable of the blackboard, and if it is <c>required</c>, only a variable.
/// </summary>
public abstract class Node
{
    public Tree Tree { get; internal set; } = null!;

    /// <summary>What the file calls this branch, for the developers' overlay.</summary>
    public string? Label { get; internal set; }

    public IReadOnlyList<Node> Children => Below;

    /// <summary>Whether the node's last tick returned <see cref="Status.Running"/> and nothing has interrupted it since.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>What the node does, in a few words.</summary>
    public virtual string Info => Label ?? GetType().Name;

    internal List<Node> Below { get; } = [];

    /// <summary>How many children the node may have.</summary>
    internal virtual (int Min, int Max) ChildCount => (0, 0);

    /// <summary>Seconds of game time.</summary>
    protected static double Now => Clock.Current.GameTime;

    public Status Tick()
    {
        if (!IsRunning)
        {
            // Set first, so that a node that throws is still stopped when its tree is.
            IsRunning = true;
            Enter();
        }

        var status = Execute();
        if (status is not Status.Running)
            Interrupt();
        return status;
    }

    /// <summary>Ends the runs of this node and of all below it; the next tick starts from the beginning.</summary>
    public void Interrupt()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        foreach (var child in Below)
            child.Interrupt();
        Leave();
    }

    protected abstract Status Execute();

    private protected virtual void Enter() { }

    private protected virtual void Leave() { }
}

/// <summary>A leaf that does something. It runs, tick after tick, until it calls <see cref="End"/> or is interrupted.</summary>
public abstract class ActionTask : Node
{
    Status _Result;

    /// <summary>May be called between two ticks as well. Only the first result of a run counts.</summary>
    public void End(bool success)
    {
        if (_Result is Status.Running)
            _Result = success ? Status.Success : Status.Failure;
    }

    /// <summary>Once at the beginning of a run.</summary>
    protected virtual void OnStart() { }

    /// <summary>On every tick of a run, the first included, unless the run has ended.</summary>
    protected virtual void OnUpdate() { }

    /// <summary>Once after every run, however it ended.</summary>
    protected virtual void OnStop() { }

    protected sealed override Status Execute()
    {
        if (_Result is Status.Running)
            OnUpdate();
        return _Result;
    }

    private protected sealed override void Enter()
    {
        _Result = Status.Running;
        OnStart();
    }

    private protected sealed override void Leave() => OnStop();
}

/// <summary>A leaf that checks a condition at every visit.</summary>
public abstract class ConditionTask : Node
{
    protected abstract bool OnCheck();

    protected sealed override Status Execute() => OnCheck() ? Status.Success : Status.Failure;
}

/// <summary>Decides whether its one child runs, or changes the child's result.</summary>
public abstract class Decorator : Node
{
    protected Node Child => Below[0];

    internal override (int Min, int Max) ChildCount => (1, 1);
}
