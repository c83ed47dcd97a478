/*
 * Brings saved module states up to version 4, one class per version. StateUpgrader.UpgradeState
 * picks the step whose TargetStateId is one above the profile's version, injects its dependencies,
 * runs it and then raises the version. Two steps with the same id would make SingleOrDefault
 * throw. The last two steps both change the roulettes' named slots: one shortens the ids, the
 * other renames the prizes' item types.
 */
using System.Globalization;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Tables;
using TamberLib.Trade.Roulettes;

namespace TamberLib.State;

/// <summary>Experience of the pass is no longer stored in the inventory.</summary>
sealed class StateUpgraderClearBPExp : IStateUpgrader
{
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    public int TargetStateId => 1;

    public void UpgradeState()
    {
        long count = _InventoryModule.GetInventoryItemCount(CurrencyConstants.BattlePassExperienceItemId);
        if (count > 0)
            _InventoryModule.RemoveItemByType(CurrencyConstants.BattlePassExperienceItemId, (int)count);
    }
}

/// <summary>A bought pass is now a token in the inventory, not a flag.</summary>
sealed class StateUpgraderForBPItem : IStateUpgrader
{
    const string LegacyBattlePassItemId = "battle_pass";

    [Dependency] readonly BattlePassModule _BattlePassModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    public int TargetStateId => 2;

    public void UpgradeState()
    {
        // RemoveItem would need a definition that no longer exists.
        foreach (string itemId in _InventoryModule.GetTemplateAllInstanceIds(LegacyBattlePassItemId))
            _InventoryModule.RemoveState(itemId, LegacyBattlePassItemId);

        // The flags are tested separately, so a player with both gets two tokens. They stay set
        // here; the raised profile version keeps the step from running twice.
        if (_BattlePassModule.State.LegacyHasPremium)
            _InventoryModule.AddItem(new AddItemRequest(ItemConstants.TokenBattlePassId, 1));
        if (_BattlePassModule.State.LegacyHasElite)
            _InventoryModule.AddItem(new AddItemRequest(ItemConstants.TokenBattlePassEliteId, 1));
    }
}

/// <summary>Slots of the roulettes were once released with their trial ids.</summary>
sealed class StateUpgraderForFixDropRouletteSlotId : IStateUpgrader
{
    const string TrialPrefix = "Test";

    [Dependency] readonly DropRouletteModule _DropRouletteModule = null!;

    public int TargetStateId => 3;

    public void UpgradeState()
    {
        foreach (var slot in _DropRouletteModule.State.NamedSlots())
        {
            // Case counts, and one prefix at most is cut: "Test12" becomes "12", "TestTest5"
            // becomes "Test5".
            if (slot.Id.StartsWith(TrialPrefix, StringComparison.Ordinal))
                slot.Id = slot.Id[TrialPrefix.Length..];
        }
    }
}

/// <summary>
/// Aircraft and landing troops come in tiers: the more upgrades one had, the higher its tier, and the remaining upgrades become its level.
/// </summary>
sealed class StateUpgraderForMergePawns : IStateUpgrader
{
    /// <summary>The number of upgrades needed for each tier, starting with the first.</summary>
    static readonly int[] _Thresholds = [0, 5, 15, 25, 45];

    [Dependency] readonly Dictionary<string, InventoryItemDef> _InventoryDefsDict = null!;
    [Dependency] readonly DropRouletteModule _DropRouletteModule = null!;
    [Dependency] readonly UpgradeItemModule _UpgradeItemModule = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    public int TargetStateId => 4;

    public void UpgradeState()
    {
        // ToList fixes the matches before Convert changes the template ids that the filter reads.
        foreach (var item in _InventoryModule.State.States.Values.Where(item => HasTiers(item.TemplateId)).ToList())
            Convert(item);
        foreach (var slot in _DropRouletteModule.State.NamedSlots().Where(slot => HasTiers(slot.Item.ItemTypeId)))
            slot.Item.ItemTypeId = OfTier(slot.Item.ItemTypeId, 1);
    }

    static string OfTier(string templateId, int tier) => string.Create(CultureInfo.InvariantCulture, $"{templateId}_{tier}");

    /// <summary>
    /// The first tier decides: "pawn_x" has tiers if "pawn_x_1" is defined as a mergeable pawn.
    /// </summary>
    bool HasTiers(string templateId) =>
        templateId.StartsWith("pawn_", StringComparison.Ordinal) && !templateId.StartsWith("pawn_ship_", StringComparison.Ordinal)
        && _InventoryDefsDict.GetValueOrDefault(OfTier(templateId, 1)) is { Type: ItemConstants.PawnType } first
        && _ItemMergeModule.IsMergableItemByItemTypeId(first.Id);

    void Convert(InventoryItemState item)
    {
        var upgrades = _UpgradeItemModule.State.States[item.InstanceId];
        int count = upgrades.AllUpgradesCount;
        // Takes the highest tier whose threshold is reached and whose definition exists: 17
        // upgrades give tier 3, or tier 2 if no higher one is defined. HasTiers has ensured tier
        // 1, whose threshold is 0, so Last finds a match.
        int tier = Enumerable.Range(1, _Thresholds.Length)
            .Last(tier => count >= _Thresholds[tier - 1] && _InventoryDefsDict.ContainsKey(OfTier(item.TemplateId, tier)));
        // Upgrades beyond the threshold become levels, up to the tier's limit: 17 at tier 3 leave
        // 2.
        int level = Math.Min(_ItemMergeModule.MergeLevelMap[tier], count - _Thresholds[tier - 1]);

        // Must precede the lookup of the maximum level, which goes by the item's instance id and
        // not by its new template.
        _InventoryModule.ChangeTemplate(item, OfTier(item.TemplateId, tier));
        upgrades.Stats.Clear();
        int maxLevel = _ItemMergeModule.GetMaxLevelByItemId(item.InstanceId);
        // Level 2 sets indexes 0 and 1; level 0 adds no stat, so Stats stays empty.
        for (var index = 0; index < level; index++)
            upgrades.FindOrAdd(ItemMergeModule.LevelStatId).SetUpgrade(index, maxLevel, UpgradeType.Normal);
    }
}
