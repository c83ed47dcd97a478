namespace Quill.Tasks;

/// <summary>A step of a start-up or context list. Once run, it reports exactly one outcome, at once or frames later.</summary>
public abstract class Task
{
    private protected static readonly Action<Task> Unheard = _ => { };
    private protected static readonly Action<Task, Exception> UnheardFailure = (_, _) => { };

    public Action<Task> OnComplete = Unheard;

    /// <summary>Takes the task that failed, which for a queue is the innermost one.</summary>
    public Action<Task, Exception> OnFailed = UnheardFailure;

    /// <summary>Set on a task that failed in a background feature: the list that started the feature goes on regardless.</summary>
    public bool FailedInBackground { get; internal set; }

    public abstract void Run();

    /// <summary>The class with its type arguments, as in "RegisterAndLoadService&lt;SignalBus&gt;".</summary>
    public override string ToString() => GetType().ReadableName();

    /// <summary>Logs an exception that escaped this task's work and reports it as the task's failure.</summary>
    protected internal void FailWith(Exception exception)
    {
        Log.Error($"Task {this} failed", exception);
        OnFailed(this, exception);
    }
}

/// <summary>A task whose work is done when <see cref="AutoCompletedRun"/> returns.</summary>
public abstract class AutoCompletedTask : Task
{
    public override void Run()
    {
        AutoCompletedRun();
        OnComplete(this);
    }

    protected abstract void AutoCompletedRun();
}

/// <summary>Runs an action.</summary>
public class CustomTask(Action action) : AutoCompletedTask
{
    protected override void AutoCompletedRun() => action();
}
