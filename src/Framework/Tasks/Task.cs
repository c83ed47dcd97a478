namespace Quill.Tasks;

/// <summary>One step in the list of a start-up or a context. Once run, it reports exactly one result, at once or frames later.</summary>
public abstract class Task
{
    private protected static readonly Action<Task> Unheard = _ => { };
    private protected static readonly Action<Task, Exception> UnheardFailure = (_, _) => { };

    public Action<Task> OnComplete = Unheard;

    /// <summary>Receives the task that failed; in a queue, that is the innermost one.</summary>
    public Action<Task, Exception> OnFailed = UnheardFailure;

    /// <summary>Set on a task that failed in a background feature: the list that started the feature goes on regardless.</summary>
    public bool FailedInBackground { get; internal set; }

    public abstract void Run();

    /// <summary>The class with its type arguments, as in "RegisterAndLoadService&lt;SignalBus&gt;".</summary>
    public override string ToString() => GetType().ReadableName();

    /// <summary>Logs an exception that the task did not handle, and reports it as the task's failure.</summary>
    protected internal void FailWith(Exception exception)
    {
        Log.Error($"Task {this} failed", exception);
        OnFailed(this, exception);
    }
}

/// <summary>A task that is complete when <see cref="AutoCompletedRun"/> returns.</summary>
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
