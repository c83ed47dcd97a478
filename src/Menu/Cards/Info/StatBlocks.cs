using Quill.Protocol;
using Quill.Stats;
using TamberLib;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using Zeph.Cards.Stats;
using Zeph.Items;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;

namespace Zeph.Cards.Info;

/// <summary>Builds the rows for a pane's stats and upgrades. Predictions are made on copies of the player's state.</summary>
public sealed class StatBlocks
{
    const string Level = ItemMergeModule.LevelStatId;

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly StatControllerService _StatControllerService = null!;
    [Dependency] readonly UpgradeItemsService _UpgradeItemsService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly StatsDisplayService _Display = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly List<UpgradeDef> _UpgradeDefs = null!;

    /// <summary>The stats of the owned item if there is one, otherwise of the template.</summary>
    public ItemStats GetStats(string? itemId, string? modelId)
    {
        var owned = string.IsNullOrEmpty(itemId) ? null : _StatControllerService.GetInventoryItemStatsController(itemId);
        if (!string.IsNullOrEmpty(itemId))
            modelId = _InventoryService.GetTemplateId(itemId);
        if (owned is not null || string.IsNullOrEmpty(modelId))
            return new ItemStats(modelId, owned);
        int mergeTier = _ItemMergeModule.IsMergableItemByItemTypeId(modelId) ? 1 : 0;
        return new ItemStats(modelId, _StatControllerService.GetStatsController(modelId, mergeTier));
    }

    /// <summary>Compares an owned unit with its own next level if there is nothing else to compare it with.</summary>
    public StatsData WithNextLevel(StatsData data) =>
        data is { MainItemId: { } itemId, AdditionalStats.Stats: null } && _ItemMergeModule.IsMergableItemByItemId(itemId)
        && _StatControllerService.GetInventoryItemStatsController(itemId, addLevel: true) is { } next
            ? data with { MainStats = data.MainStats with { Stats = next }, AdditionalStats = data.MainStats }
            : data;

    public List<StatRow> StatRows(StatsData data, bool withEscorts)
    {
        var external = withEscorts ? GetExternalStats(data) : [];
        return
        [
            .. DisplayedStats(data.MainStats)
                .Where(config => IsWorthShowing(data.MainStats, config.StatId) || IsWorthShowing(data.AdditionalStats, config.StatId))
                .Select(config => StatRowOf(config, data.MainStats, data.AdditionalStats))
                .Select(row => row with { ExternalValue = (int)external.GetValueOrDefault(row.StatId) }),
        ];
    }

    public List<UpgradeStatRow> UpgradeRows(StatsData data) =>
    [
        .. DisplayedStats(data.MainStats)
            .Where(config => _UpgradeDefs.Exists(def => def.StatId == config.StatId && def.ItemSubtype == config.ItemSubtype))
            .Select(config => data is { MainItemId: { } itemId, UpgradeAction: not null }
                ? UpgradeRow(itemId, config.StatId)
                : new UpgradeStatRow(config.StatId, _Display.GetStatName(config.StatId), 0)),
    ];

    public UpgradeStatRow LevelRow(string itemId)
    {
        var row = UpgradeRow(itemId, Level);
        return row with { StatName = _Localization.Format("Menu/ItemInfo/LevelOf", row.UpgradeCount) };
    }

    /// <summary>One stat of an owned item, with the value that its next upgrade is likely to give.</summary>
    public UpgradeStatRow UpgradeRow(string itemId, string statId)
    {
        var now = GetStats(itemId, null);
        var availability = _UpgradeItemsService.UpgradeAvailable(itemId, statId);
        bool canUpgrade = availability is not (UpgradeResult.MaxUpgrades or UpgradeResult.Error);
        var next = canUpgrade ? now with { Stats = AfterNextUpgrade(itemId, statId) } : now;
        return new UpgradeStatRow(statId, _Display.GetStatName(statId), _UpgradeItemsService.MaxUpgradeCount(itemId))
        {
            Upgradeble = availability != UpgradeResult.Error,
            CanUpgrade = canUpgrade,
            Upgrades = _UpgradeItemsService.GetState(itemId)?.Find(statId)?.Upgrades ?? [],
            PosibleUpgradeId = _UpgradeItemsService.GetPossibleUpgradeId(itemId, statId),
            CurrentDisplayValue = Written(now, statId),
            NewDisplayValue = canUpgrade ? Written(next, statId) : "",
            StatMultDisplayValue = _Display.GetStatMultDisplay(now.Stats, statId),
        };
    }

    static FocusTargetType TargetsOf(ItemStats item) =>
        item.Stats!.TryGetStatValue(WeaponStatId.FocusTargetType, out FocusTargetType targets) ? targets : FocusTargetType.None;

    IEnumerable<DisplayedStatConfig> DisplayedStats(ItemStats item) => _StatsService.DisplayStatConfigs
        .Where(config => config.ItemSubtype == _InventoryService.GetItemSubtype(item.ModelId)
            && item.Stats?.StatExists(config.StatId) == true);

    bool IsWorthShowing(ItemStats item, string statId) => _Display.GetStatDisplay(item.ModelId, item.Stats, statId).Length > 0
        && (statId != WeaponStatId.AdditionalShootingSectorRange || Value(item, statId) >= 1);

    StatRow StatRowOf(DisplayedStatConfig config, ItemStats main, ItemStats compared)
    {
        string statId = config.StatId;
        var present = compared.Stats?.StatExists(statId) == true ? compared : main;
        return new StatRow(
            statId, _Display.GetStatName(statId), config.StatMinValue, config.StatMaxValue, Value(present, statId),
            WrittenWithRounds(present, statId))
        {
            DeltaValue = Value(main, statId) - Value(present, statId),
            NewDisplayValue = present == main ? "" : WrittenWithRounds(main, statId),
            HasSameTargets = TargetsOf(present) == TargetsOf(main),
        };
    }

    /// <summary>The value of a stat. For a volley it is the damage of all its rounds, whose number may differ between the items.</summary>
    float Value(ItemStats item, string statId) =>
        _Display.GetStatValue(item.ModelId, item.Stats, statId) * ProjectileDamageFormatter.RoundsOf(item.Stats!, statId);

    string Written(ItemStats item, string statId) =>
        _Display.WithUnit(statId, _Display.GetStatDisplay(item.ModelId, item.Stats, statId) is { Length: > 0 } number ? number : "0");

    string WrittenWithRounds(ItemStats item, string statId) =>
        ItemStatView.WithMultiplier(Written(item, statId), _Display.GetStatMultDisplay(item.Stats, statId));

    StatsController? AfterNextUpgrade(string itemId, string statId)
    {
        if (statId == Level)
            return _StatControllerService.GetInventoryItemStatsController(itemId, addLevel: true);

        var stat = _UpgradeItemsService.GetState(itemId)!.FindOrAdd(statId);
        int target = _UpgradeItemsService.GetPossibleUpgradeId(itemId, statId);
        stat.SetUpgrade(target, _UpgradeItemsService.MaxUpgradeCount(itemId), _UpgradeItemsService.LikelyStep(itemId, statId));
        return _StatControllerService.GetInventoryItemStatsController(itemId, [(statId, stat.Upgrades)]);
    }

    /// <summary>What the escorts of an owned ship add to each of its stats.</summary>
    Dictionary<string, float> GetExternalStats(StatsData data)
    {
        Dictionary<string, float> added = [];
        if (data is not { MainItemId: { } shipId, MainStats.Stats: { } ship })
            return added;

        var buffs = _ShipSlotsEquipmentService.GetPawnStateByItemId(shipId).Select(slot => slot.ItemId).OfType<string>()
            .Where(itemId => _InventoryService.GetItemDef<InventoryItemDef>(itemId)?.Type == nameof(InventoryItemType.Satellite))
            .Select(itemId => GetStats(itemId, null))
            .SelectMany(escort => _StatControllerService.GetSatelliteBuffs(escort.ModelId!, escort.Stats!.GetStatValue<int>(Level)));
        foreach (var buff in buffs)
        {
            string statId = buff.GetStatValue<StatType>(SatelliteBuffStatId.StatType).ToString();
            if (!ship.TryGetStatValue(statId, out float own))
                continue;
            float modified = own.Modify(
                buff.GetStatValue<StatModificationType>(SatelliteBuffStatId.ModificationType),
                buff.GetStatValue<float>(SatelliteBuffStatId.ModificationValue), own);
            added[statId] = added.GetValueOrDefault(statId) + modified - own;
        }

        return added;
    }
}
