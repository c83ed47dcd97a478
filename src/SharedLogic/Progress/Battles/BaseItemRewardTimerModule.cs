using TamberLib.State.Modules;

namespace TamberLib.Progress.Battles;

public interface IItemRewardTimerModuleState
{
    /// <summary>For each item, the last tick at which it gets no new bonus.</summary>
    SortedMap<long> ItemRewardTimeOfEnds { get; }
}

/// <summary>A bonus that each item can earn once in a period, which runs from the moment when it was earned.</summary>
public abstract class BaseItemRewardTimerModule<TState, TCondition>(ISharedLogic logic) : SharedLogicModule<TState>(logic), IWaiting
    where TState : class, IItemRewardTimerModuleState, new()
{
    /// <summary>A little less than a day, so that whoever plays at about the same hour finds it ready.</summary>
    static readonly TimeSpan _RepeatTime = TimeSpan.FromHours(22);

    /// <summary>Timers that have ended are among them until the next battle.</summary>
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

    /// <summary>Starts the item's timer if it gives the bonus. Paying it is up to the caller.</summary>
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

    protected abstract bool CheckCondition(string itemId, TCondition condition, DateTime currentTimeStamp);

    protected virtual TimeSpan GetItemRepeatTime(string itemId) => _RepeatTime;

    public abstract IReadOnlyList<RewardDef> CalculateReward(string itemId);
}
