using TamberLib.Fleet.Inventory;
using TamberLib.State.Commands;

namespace TamberLib.Progress.DailyRewards;

/// <summary>The gifts of a player's first days.</summary>
public sealed class DailyRewardModule(ISharedLogic logic) : BaseDailyRewardModule<DailyRewardModuleState>(logic), IWaiting
{
    public const string StartDailyRewardPool = "rookie";

    /// <summary>Passes the instances that have received something.</summary>
    public readonly ScheduledAction<List<(string ItemId, int Count)>> OnClaimedRewards = new(logic);

    [Dependency] readonly InventoryModule _InventoryModule = null!;

    /// <summary>A little less than a day, so that someone who plays at about the same time every day finds the next gift ready.</summary>
    public override long TicksOnDay => 22 * TimeSpan.TicksPerHour;

    public override void MakeDefaultState() => State = new DailyRewardModuleState { CurrentPool = StartDailyRewardPool };

    /// <summary>Whether the template is among the gifts to come.</summary>
    public bool StillGives(string templateId) =>
        DailyBonusPools[CurrentPool ?? ""].Any(row => row.Step > LastStep && row.ItemId == templateId);

    public void LimitWaits(DateTime now) => State.NextStepTimeOfEnd = Math.Min(State.NextStepTimeOfEnd, now.Ticks + TicksOnDay);

    /// <summary>The timer restarts even when the pool is used up.</summary>
    [SharedCommand]
    public void TryClaimDailyReward()
    {
        if (!NextStepTimeIsUp(CommandTimestamp))
            return;

        State.NextStepTimeOfEnd = CommandTimestamp.Ticks + TicksOnDay;
        if (NextStepDailyReward(CurrentPool) is not { } step)
            return;

        State.LastStep = step.Step;
        var responses = _InventoryModule.AddItem(new AddItemRequest(step.ItemId, step.ItemCount));
        OnClaimedRewards.Schedule(responses.ConvertAll(response => (response.ItemId, response.Count)));
    }
}
