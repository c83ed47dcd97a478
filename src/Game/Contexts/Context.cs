namespace Zeph.Contexts;

/// <summary>A phase of the game, with a load list and an unload list whose tasks are injected when they start.</summary>
public abstract class Context : CompositionRootContext
{
    /// <summary>Fixed steps a second.</summary>
    protected const int PhysicsRate = 30;

    /// <summary>While set, every task of this context's own lists is announced to the analytics.</summary>
    protected bool SendEvent { get; set; }

    protected override void PrepareTaskBeforeRun(Task task)
    {
        if (SendEvent)
        {
            var type = task.GetType();
            string name = $"{type.Name} {type.GenericTypeArguments.FirstOrDefault()?.Name}";
            ContainerHolder.Container.Require<SignalBus>().FireSignal(new PrepareTaskSignal(name));
        }

        TaskPreparation.PrepareTask(task);
    }
}
