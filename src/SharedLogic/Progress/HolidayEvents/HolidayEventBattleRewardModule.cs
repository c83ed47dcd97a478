/*
 * Decides whether a ship's battle earns holiday tokens, in CheckCondition, and how many, in
 * CalculateReward, both by asking HolidayEventModule about the current event.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Battles;
using TamberLib.Tables;

namespace TamberLib.Progress.HolidayEvents;

/// <summary>While an event still has something to win, each ship's first impressive battle of the day earns its tokens.</summary>
public sealed class HolidayEventBattleRewardModule(ISharedLogic logic)
    : BaseItemRewardTimerModule<HolidayEventBattleRewardModuleState, (BattleResultDescriptor Result, decimal Quality)>(logic)
{
    [Dependency] readonly BattleQualityModule _BattleQualityModule = null!;
    [Dependency] readonly HolidayEventModule _HolidayEventModule = null!;
    [Dependency] readonly ItemRankModule _ItemRankModule = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;

    protected override bool CheckCondition(string itemId, (BattleResultDescriptor Result, decimal Quality) battle, DateTime now)
    {
        // EventIsCompleted is also true between events, when there are no steps, so one test
        // covers both cases.
        if (!_ShipModule.IsShip(itemId) || _HolidayEventModule.EventIsCompleted)
            return false;
        int rank = (int)_ItemRankModule.GetItemRank(itemId);
        // This relies on the order of BattleQualityType: Impressive and the values above it count.
        return _BattleQualityModule.GetBattleQualityType(battle.Result.BattleType, battle.Quality, rank) >= BattleQualityType.Impressive;
    }

    /// <summary>
    /// The event stays current until UpgradeForCurrentEvent, so the amount follows that module's
    /// state and not the clock.
    /// </summary>
    public override IReadOnlyList<RewardDef> CalculateReward(string itemId) =>
        _HolidayEventModule.CurrentEvent is { } def ? [new(CurrencyConstants.HolidayCurrencyItemId, def.DailyShipWinPoints)] : [];
}
