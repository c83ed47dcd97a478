namespace Quill.BehaviourTrees;

/// <summary>Runs its children in order until one fails, resuming at the one that is still running.</summary>
[UnusedByGame]
public sealed class SequenceTask : Task
{
    int _CurrentTaskIndex;

    public override TaskStatus Run()
    {
        for (; _CurrentTaskIndex < Children.Count; _CurrentTaskIndex++)
        {
            if (Children[_CurrentTaskIndex].UpdateTask() is not TaskStatus.Success and var status)
                return status;
        }

        return TaskStatus.Success;
    }

    protected override void Begin() => _CurrentTaskIndex = 0;
}

/// <summary>Returns the result of the first child that does not fail; every tick starts at the first child.</summary>
[UnusedByGame]
public sealed class SelectorTask : Task
{
    public override TaskStatus Run()
    {
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i].UpdateTask() is (TaskStatus.Running or TaskStatus.Success) and var status)
                return status;
        }

        return TaskStatus.Failure;
    }
}

/// <summary>Updates all its children on every tick until one fails. It never succeeds.</summary>
[UnusedByGame]
public sealed class ParallelTask : Task
{
    public override TaskStatus Run()
    {
        for (int i = 0; i < Children.Count; i++)
        {
            if (Children[i].UpdateTask() is TaskStatus.Failure)
                return TaskStatus.Failure;
        }

        return TaskStatus.Running;
    }
}

/// <summary>Swaps success and failure of its only child. Fails if it has no child or several.</summary>
[UnusedByGame]
public sealed class InverterTask : Task
{
    public override TaskStatus Run() => Children is not [var child] ? TaskStatus.Failure : child.UpdateTask() switch
    {
        TaskStatus.Success => TaskStatus.Failure,
        TaskStatus.Failure => TaskStatus.Success,
        _ => TaskStatus.Running,
    };
}

/// <summary>Succeeds while a condition holds.</summary>
[UnusedByGame]
public sealed class ConditionTask : Task
{
    public Func<bool>? Condition { get; set; }

    public override TaskStatus Run()
    {
        if (Condition is not null && Children.Count > 0)
            throw new NotSupportedException($"{GetType().Name}: Condition Tasks with children are not supported.");
        return Condition?.Invoke() == true ? TaskStatus.Success : TaskStatus.Failure;
    }
}

/// <summary>Runs until a condition holds, and fails without one.</summary>
[UnusedByGame]
public sealed class WaitUntilTask : Task
{
    public Func<bool>? Condition { get; set; }

    public override TaskStatus Run() => Condition?.Invoke() switch
    {
        true => TaskStatus.Success,
        false => TaskStatus.Running,
        null => TaskStatus.Failure,
    };
}

/// <summary>Runs for <see cref="Delay"/> real seconds.</summary>
[UnusedByGame]
public sealed class WaitTask : Task
{
    double _EndTime;

    public float Delay { get; set; }

    public override TaskStatus Run() => Clock.Current.RealTime < _EndTime ? TaskStatus.Running : TaskStatus.Success;

    protected override void Begin() => _EndTime = Clock.Current.RealTime + Delay;
}
