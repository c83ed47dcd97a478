namespace TamberLib.Progress.DailyRewards;

/// <summary>The reward of one day of a pool.</summary>
public sealed class DailyRewardDef
{
    public string PoolId = "";
    public int Step;
    public string ItemId = "";
    public int ItemCount;
}

/// <summary>A pool of rewards that is paid step by step, on a timer. Missed days cost nothing.</summary>
public abstract class BaseDailyRewardModule<TState>(ISharedLogic logic) : SharedLogicModule<TState>(logic)
    where TState : class, IDailyRewardModuleState, new()
{
    [Dependency] readonly List<DailyRewardDef> _DailyRewardDefs = null!;

    /// <summary>The steps of each pool, in order.</summary>
    public ILookup<string, DailyRewardDef> DailyBonusPools =>
        field ??= _DailyRewardDefs.OrderBy(row => row.Step).ToLookup(row => row.PoolId);

    public string? CurrentPool => State.CurrentPool;
    public int LastStep => State.LastStep;
    public long NextStepTimeOfEnd => State.NextStepTimeOfEnd;

    /// <summary>The time from one claim to the next.</summary>
    public abstract long TicksOnDay { get; }

    public bool NextStepTimeIsUp(DateTime time) => NextStepTimeOfEnd < time.Ticks;

    /// <summary>Null when the pool is used up or unknown.</summary>
    public DailyRewardDef? NextStepDailyReward(string? poolName) =>
        DailyBonusPools[poolName ?? ""].FirstOrDefault(row => row.Step > LastStep);

    public bool CanClaimReward(DateTime time) => NextStepTimeIsUp(time) && NextStepDailyReward(CurrentPool) is not null;
}
