using System.Globalization;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade.Shop;

namespace TamberLib.Fleet.Upgrades;

/// <summary>The result of a merge and what the player received: the new unit first, then any alloy.</summary>
public sealed record MergeItemResponse(MergeResult Result, List<AddItemResponse> ResultItems);

/// <summary>The alloy returned for the levels of a unit that is merged into another.</summary>
public sealed class MergeOrder(int tier, int level) : Order
{
    const int AlloyPerTierAndLevel = 5;

    public int CalculateCashback() => level * tier * AlloyPerTierAndLevel;

    public override List<AddItemRequest> GetCashback() =>
        CalculateCashback() == 0 ? [] : [new(CurrencyConstants.UpgradeCurrencyItemId, CalculateCashback())];
}

/// <summary>
/// Merges a unit at its highest level and a second one of the same family and tier into one unit of the next tier. The price is a shop
/// item, <see cref="GetMergePriceId"/>, which is bought beforehand.
/// </summary>
public sealed class ItemMergeModule(ISharedLogic logic) : SharedLogicModule<ItemMergeModuleState>(logic)
{
    /// <summary>The one stat that units upgrade.</summary>
    public const string LevelStatId = "Level";

    public const string PrefixMergePriceId = "merge";

    [Dependency] readonly List<MergeLevelDef> _MergeLevelDefs = null!;
    [Dependency] readonly List<MergeMapDef> _MergeMapDefs = null!;
    [Dependency] readonly Dictionary<string, ZephInventoryItemDef> _ZephInventoryDefsDict = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly EquipmentModule _EquipmentModule = null!;
    [Dependency] readonly UpgradeItemModule _UpgradeItemModule = null!;
    [Dependency] readonly CashbackModule _CashbackModule = null!;

    /// <summary>The highest level of each tier.</summary>
    public IReadOnlyDictionary<int, int> MergeLevelMap =>
        field ??= _MergeLevelDefs.GroupBy(def => def.MergeTier).ToDictionary(tier => tier.Key, tier => tier.Last().MaxLevel);

    /// <summary>The template that each template merges into.</summary>
    public IReadOnlyDictionary<string, string> MergeMap =>
        field ??= _MergeMapDefs.GroupBy(def => def.Source).ToDictionary(source => source.Key, source => source.Last().Result);

    public int MaxMergeTier => MergeLevelMap.Keys.DefaultIfEmpty().Max();

    public static string GetMergePriceId(int tier) => string.Create(CultureInfo.InvariantCulture, $"{PrefixMergePriceId}_{tier}");

    /// <summary>The new unit is determined by the main one, takes its slot, and starts at level 0.</summary>
    [SharedCommand]
    public MergeItemResponse MergeItems(string mainItemId, string secondaryItemId)
    {
        if (MergeAvailable(mainItemId, secondaryItemId) == MergeResult.Error)
            return new(MergeResult.Error, []);

        bool wasEquipped = TryGetEquippedSlot(mainItemId, out string slotId);
        var merged = _InventoryModule.AddItem(new AddItemRequest(MergeMap[GetTemplateId(mainItemId)], 1));
        var cashback = _CashbackModule.EnrollCashback(GetMergeOrder(secondaryItemId));
        _InventoryModule.RemoveItem(mainItemId);
        _InventoryModule.RemoveItem(secondaryItemId);
        if (wasEquipped)
            _EquipmentModule.EquipItem(merged[0].ItemId, slotId);
        return new(MergeResult.Success, [.. merged, .. cashback]);
    }

    /// <summary>Whether the item can take part in a merge at all.</summary>
    public MergeResult MergeAvailable(string itemId) => Verdict(FindDef(itemId) is { Mergable: true } def && def.Tier < MaxMergeTier);

    public MergeResult MergeAvailable(string mainItemId, string secondaryItemId)
    {
        if (MergeAvailable(mainItemId) == MergeResult.Error || MergeAvailable(secondaryItemId) == MergeResult.Error)
            return MergeResult.Error;

        var main = FindDef(mainItemId)!;
        var secondary = FindDef(secondaryItemId)!;
        bool hasResult = MergeMap.TryGetValue(main.Id, out string? result) && _InventoryModule.CanAdd(result);
        bool isSpare = secondaryItemId != mainItemId && !_EquipmentModule.IsItemEquipped(secondaryItemId);
        bool areAlike = main.Tier == secondary.Tier && main.ItemSubType == secondary.ItemSubType;
        return Verdict(hasResult && isSpare && areAlike && HasMaxStatLevel(mainItemId));
    }

    public bool HasNextMergeTier(string templateId) => MergeMap.ContainsKey(templateId);

    public bool IsMergableItemByItemId(string instanceId) => FindDef(instanceId) is { Mergable: true };

    public bool IsMergableItemByItemTypeId(string templateId) => _ZephInventoryDefsDict.GetValueOrDefault(templateId) is { Mergable: true };

    [UnusedByGame]
    public bool CheckCompatability(InventoryItemDef def) => IsMergableItemByItemTypeId(def.Id);

    /// <summary>0 for items that do not merge.</summary>
    public int GetTier(string instanceId) => FindDef(instanceId) is { Mergable: true } def ? def.Tier : 0;

    public int GetMaxLevelByTier(int tier) => MergeLevelMap.GetValueOrDefault(tier, UpgradeItemModule.DefaultMaxUpgradeCount);

    public int GetMaxLevelByItemId(string instanceId) => GetMaxLevelByTier(GetTier(instanceId));

    public int GetCurrentLevel(string instanceId) => _UpgradeItemModule.GetItemStateLevel(instanceId, LevelStatId);

    /// <summary>Whether the unit has reached its highest level. It can be above it, since definitions may lower that level.</summary>
    public bool HasMaxStatLevel(string instanceId) => GetCurrentLevel(instanceId) >= GetMaxLevelByItemId(instanceId);

    public MergeOrder GetMergeOrder(string secondaryItemId) => new(GetTier(secondaryItemId), GetCurrentLevel(secondaryItemId));

    public bool TryGetEquippedSlot(string? instanceId, out string slotId)
    {
        slotId = _EquipmentModule.ItemEquipStates.GetValueOrDefault(instanceId ?? "")?.SlotId ?? "";
        return slotId.Length > 0;
    }

    public string GetTemplateId(string instanceId) => _InventoryModule.GetTemplateId(instanceId);

    /// <summary>Null when the player has no such item.</summary>
    internal ZephInventoryItemDef? FindDef(string instanceId) =>
        _InventoryModule.GetState(instanceId) is { } item ? _ZephInventoryDefsDict.GetValueOrDefault(item.TemplateId) : null;

    static MergeResult Verdict(bool allowed) => allowed ? MergeResult.Success : MergeResult.Error;
}
