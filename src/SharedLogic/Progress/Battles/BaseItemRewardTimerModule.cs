namespace TamberLib.Progress.Battles;

public interface IItemRewardTimerModuleState
{
    /// <summary>For each item, the last tick at which it cannot earn the bonus again.</summary>
    SortedMap<long> ItemRewardTimeOfEnds { get; }
}

/// <summary>A bonus that each item can earn once per period, which starts when the bonus is earned.</summary>
public abstract class BaseItemRewardTimerModule<TState, TCondition>(ISharedLogic logic) : SharedLogicModule<TState>(logic), IWaiting
    where TState : class, IItemRewardTimerModuleState, new()
{
    /// <summary>A little less than a day, so that someone who plays at about the same time every day finds it ready.</summary>
    static readonly TimeSpan _RepeatTime = TimeSpan.FromHours(22);

    /// <summary>Expired timers are included until the next battle.</summary>
    public List<string> GetActiveTimerItems() => [.. State.ItemRewardTimeOfEnds.Keys];

    public long GetItemTimeOfEnd(string itemId) => State.ItemRewardTimeOfEnds.GetValueOrDefault(itemId);

    public void LimitWaits(DateTime now)
    {
        foreach (string itemId in GetActiveTimerItems())
            State.ItemRewardTimeOfEnds[itemId] = Math.Min(GetItemTimeOfEnd(itemId), (now + GetItemRepeatTime(itemId)).Ticks);
    }

    public void RemoveItemsWithDoneTimeOfEnd(DateTime currentTimeStamp)
    {
        foreach (string itemId in GetActiveTimerItems().Where(itemId => GetItemTimeOfEnd(itemId) < currentTimeStamp.Ticks))
            State.ItemRewardTimeOfEnds.Remove(itemId);
    }

    /// <summary>Starts the item's timer if it earns the bonus. The caller pays it.</summary>
    public bool TryCalculateReward(string itemId, DateTime currentTimeStamp, TCondition condition, out IReadOnlyList<RewardDef> rewards)
    {
        RemoveItemsWithDoneTimeOfEnd(currentTimeStamp);
        rewards = [];
        if (GetItemTimeOfEnd(itemId) >= currentTimeStamp.Ticks || !CheckCondition(itemId, condition, currentTimeStamp))
            return false;

        State.ItemRewardTimeOfEnds[itemId] = (currentTimeStamp + GetItemRepeatTime(itemId)).Ticks;
        rewards = CalculateReward(itemId);
        return true;
    }

    /// <returns>The bonus, if the item has earned it since its timer ended at that tick.</returns>
    public IReadOnlyList<RewardDef> EarnedSince(long timeOfEnd, string itemId) =>
        GetItemTimeOfEnd(itemId) > timeOfEnd ? CalculateReward(itemId) : [];

    protected abstract bool CheckCondition(string itemId, TCondition condition, DateTime currentTimeStamp);

    protected virtual TimeSpan GetItemRepeatTime(string itemId) => _RepeatTime;

    public abstract IReadOnlyList<RewardDef> CalculateReward(string itemId);
}
