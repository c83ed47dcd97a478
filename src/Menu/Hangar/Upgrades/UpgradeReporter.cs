/*
 * Turns attempts and boosts into analytics signals on the bus. UpgradeItemWindow injects the
 * dependencies, then calls in after the service has carried out the change. Whatever is looked up
 * here therefore describes the new state, and facts from before the attempt, the step and the
 * price, have to be passed in.
 */
using Quill.Signals;
using TamberLib.Fleet.Upgrades;
using Zeph.Profile.Inventory;

namespace Zeph.Hangar.Upgrades;

/// <summary>Reports to analytics what has just been done in the upgrade window.</summary>
sealed class UpgradeReporter
{
    [Dependency] readonly UpgradeItemsService _UpgradeItemsService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <param name="step">The one that was attempted, counted from 0.</param>
    public void ReportAttempt(UpgradeItemWindow.SetupData subject, int step, UpgradeResult outcome, (string ItemId, int Count) paid)
    {
        var (itemId, statId, shipId) = subject;
        string item = _InventoryService.GetTemplateId(itemId);
        string ship = _InventoryService.GetTemplateId(shipId);
        // The upgrade points are read now, so they already include the effect of this attempt.
        _SignalBus.FireSignal(new AnalyticsInventoryActionSignal(
            ship, (int)_RankService.GetRank(ship, tryFromItem: true), InventoryActionType.Upgrade, item, statId,
            (int)_InventoryService.ZephInventoryDefsDict[item].Rarity, _UpgradeItemsService.GetUpgradePoints(itemId, statId),
            paid.ItemId, paid.Count));

        // True also when this very attempt completed the stat.
        bool isFull = _UpgradeItemsService.UpgradeAvailable(itemId, statId) == UpgradeResult.MaxUpgrades;
        bool merges = _ItemMergeModule.IsMergableItemByItemId(itemId);
        // Steps count from 0 but are reported from 1, so step 0 is sent as 1.
        _SignalBus.FireSignal(new AnalyticsMenuUpgradeAttempt(item, statId, merges, step + 1, outcome, isFull));
    }

    public void ReportBoost(UpgradeItemWindow.SetupData subject)
    {
        var (itemId, statId, _) = subject;
        // Shifted by one as in ReportAttempt, so that both signals number the same step alike.
        int level = _UpgradeItemsService.GetPossibleUpgradeId(itemId, statId) + 1;
        bool merges = _ItemMergeModule.IsMergableItemByItemId(itemId);
        _SignalBus.FireSignal(new AnalyticsMenuUpgradeProbabilityBoosted(_InventoryService.GetTemplateId(itemId), statId, merges, level));
    }
}
