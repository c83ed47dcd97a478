namespace Zeph.Contexts;

/// <summary>Loads what every battle needs, then what the battle's game mode needs.</summary>
public abstract class LoadGameMode : Task
{
    [Dependency] protected readonly GameStartParameters GameStartParameters = null!;

    protected abstract TaskQueue BaseGameplayTasks { get; }

    public override void Run()
    {
        TaskQueue tasks = [BaseGameplayTasks, ModeGameplayTasks(GameStartParameters) ?? [new CustomTask(RefuseMode)]];
        tasks.Run(_ => OnComplete(this), OnFailed, TaskPreparation.PrepareTask);
    }

    /// <summary>Null for a mode that has no list.</summary>
    protected abstract TaskQueue? ModeGameplayTasks(GameStartParameters parameters);

    void RefuseMode() => throw new PlainException($"base gameplay services not exists for mode {GameStartParameters.GameModeIndex}");
}
