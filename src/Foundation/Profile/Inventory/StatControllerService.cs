using Quill.Services;
using Quill.Stats;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using Zeph.Items;
using Zeph.Items.Stats;

namespace Zeph.Profile.Inventory;

/// <summary>Builds the stats of an item, including its upgrades. Each controller is new and belongs to the caller.</summary>
public sealed class StatControllerService : ILoadableService
{
    [Dependency] readonly UpgradeItemsService _UpgradeItemsService = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly BuffStatService _BuffStatService = null!;
    [Dependency] readonly StatsService _StatsService = null!;

    public void Load() { }

    /// <summary>The stats with upgrade points or, from merge tier 1 on, with levels; null for an item without stats.</summary>
    public StatsController? GetStatsController(
        string itemId, int mergeTier = 0, IEnumerable<(string StatId, int Points)>? statLevels = null)
    {
        var subtype = ItemCatalogue.Shipped.Find(itemId)?.Definition.ItemSubType ?? InventoryItemSubtype.None;
        var buffs = (statLevels ?? []).Select(level => (level.StatId, mergeTier < 1
            ? _BuffStatService.GetBuff(level.StatId, subtype, level.Points)
            : _BuffStatService.GetMergeableBuff(level.StatId, subtype, mergeTier, level.Points)));
        return GetStatsController(itemId, mergeTier, buffs);
    }

    /// <summary>The stats with the given buffs; null for an item without stats.</summary>
    public StatsController? GetStatsController(string itemId, int mergeTier, IEnumerable<(string StatId, BuffBase? Buff)> buffs)
    {
        string mainItemId = _StatsService.GetMainItemId(itemId);
        if (!_StatsService.TryGetStatItemType(mainItemId, out var type) || !_StatsService.GetItemTypeSupported(type))
            return null;
        return Build(new StatConfigDescriptor(type, new(itemId, Level: -1, mergeTier)), buffs);
    }

    /// <summary>The stats of an owned item with its upgrades; null when the player has no such item.</summary>
    /// <param name="addLevel">Calculates the stats of a unit that merges as if it were one level higher.</param>
    public StatsController? GetInventoryItemStatsController(string itemId, bool addLevel = false)
    {
        if (!_InventoryService.ItemStates.TryGetValue(itemId, out var item))
            return null;
        int tier = _ItemMergeModule.GetTier(itemId);
        if (tier < 1)
            return GetInventoryItemStatsController(itemId, replacements: []);

        int level = _UpgradeItemsService.GetUnitLevel(itemId);
        if (addLevel)
            level = Math.Min(level + 1, _UpgradeItemsService.MaxUpgradeCount(itemId));
        var family = _InventoryService.GetItemSubtype(item.TemplateId);
        return GetStatsController(item.TemplateId, tier, _BuffStatService.GetMergeableBuffsByLevel(family, tier, level));
    }

    /// <summary>The stats that an owned item would have with other steps on some stats; null when the player has no such item.</summary>
    public StatsController? GetInventoryItemStatsController(
        string itemId, IReadOnlyList<(string StatId, List<UpgradeType> Upgrades)> replacements)
    {
        if (!_InventoryService.ItemStates.TryGetValue(itemId, out var item))
            return null;
        var upgrades = _UpgradeItemsService.GetState(itemId) ?? new UpgradeItemState();
        foreach (var (statId, steps) in replacements)
            upgrades.FindOrAdd(statId).Upgrades = steps;

        var family = _InventoryService.GetItemSubtype(item.TemplateId);
        var buffs = upgrades.Stats.Select(stat => (stat.StatId, _BuffStatService.GetBuff(stat.StatId, family, stat.AllUpgradeCount)));
        return GetStatsController(item.TemplateId, _ItemMergeModule.GetTier(itemId), buffs);
    }

    /// <summary>One controller for each buff that an escort of this level gives its owner.</summary>
    public List<StatsController> GetSatelliteBuffs(string satelliteTypeId, int level) =>
    [
        .. (_StatsService.GetSatelliteBuffsConfig(satelliteTypeId) ?? []).Select(config => Build(
            new StatConfigDescriptor(StatItemType.SatelliteBuffs, new(config.BuffId, Level: 0, MergeTier: 0)),
            [(SatelliteBuffStatId.ModificationValue, config.ModificationTypeByLevel.GetBuffByType(config.BuffedValue * level))])),
    ];

    StatsController Build(StatConfigDescriptor descriptor, IEnumerable<(string StatId, BuffBase? Buff)> buffs)
    {
        var controller = _StatsService.CreateStatsController(descriptor);
        foreach (var (statId, buff) in buffs)
        {
            if (buff is not null)
                controller.AddBuffToStat(statId, buff);
        }

        return controller;
    }
}
