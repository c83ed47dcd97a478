using Quill.Hosting;
using Quill.Protocol;
using Quill.Services;
using TamberLib.Collections;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Remote.Matchmaking;
using TamberLib.State.Numbers;
using Zeph.Items.Stats;

namespace Zeph.Profile.Inventory;

/// <summary>Determines a ship's equipment for battle: the player's own, the default, or a bot's.</summary>
public sealed class GenerateEquipService : ILoadableService
{
    /// <summary>At this rank bots sail only ships with default equipment, like the newcomers they meet.</summary>
    const int BeginnersRank = 1;

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly IResourceLoaderService _ResourceLoaderService = null!;
    [Dependency] readonly UpgradeItemsService _UpgradeItemsService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly BuffStatService _BuffStatService = null!;

    ILookup<int, ShipBuild> _RanksShipBuilds = null!;
    ILookup<int, RankCamoBuild> _RanksCamos = null!;
    int _MaxRank;

    public void Load()
    {
        var botShips = _StatsService.AvailableBotShipConfigs;
        var refits = Read<ShipBuildContainer>(ShipBuildContainer.Path).ShipBuilds
            .FindAll(build => botShips.ContainsKey(build.ShipItemId) && build.Rank != BeginnersRank);
        _MaxRank = refits.Select(build => build.Rank).DefaultIfEmpty().Max();
        _RanksShipBuilds = refits.Concat(botShips.Keys.Select(YardBuild)).ToLookup(build => build.Rank);
        _RanksCamos = Read<RankCamoBuildContainer>(RankCamoBuildContainer.Path).RankCamos.ToLookup(camouflage => camouflage.Rank);
    }

    public (string ShipItemId, Equipment Equipment) GenerateBotShip(int matchRank) => GenerateBotShip(BuildsFor(matchRank), matchRank);

    /// <summary>A ship of this class if the rank has one, else any.</summary>
    [UnusedByGame]
    public (string ShipItemId, Equipment Equipment) GenerateBotShip(int matchRank, PawnSubtype subtype)
    {
        var builds = BuildsFor(matchRank);
        var ofClass = builds.FindAll(build => _StatsService.TryGetPawnSubtype(build.ShipItemId, out var found) && found == subtype);
        return GenerateBotShip(ofClass.Count > 0 ? ofClass : builds, matchRank);
    }

    /// <summary>Returns one of the builds, with a paint that is used at the match's rank.</summary>
    public (string ShipItemId, Equipment Equipment) GenerateBotShip(IReadOnlyList<ShipBuild> builds, int matchRank)
    {
        var build = builds.RandomElement();
        var spares = build.EquippedWeaponItemIds.ToList();
        var items = SlotsOf(build.ShipItemId).Select(slot => StockItem(slot, ChooseFor(slot, spares, matchRank)));
        return (build.ShipItemId, WithoutEmptySlots(items));
    }

    /// <summary>The default equipment of a ship template.</summary>
    public Equipment GenerateDefaultEquip(string shipTemplateId) =>
        WithoutEmptySlots(SlotsOf(shipTemplateId).Select(slot => StockItem(slot, slot.DefaultItem)));

    /// <summary>The equipment that the player has fitted to an owned ship, with its upgrades.</summary>
    /// <param name="fillEmptySlots">For a battle: an empty slot gets the most basic item of its kind, or is left out.</param>
    public Equipment GenerateInventoryEquip(string shipItemId, bool fillEmptySlots)
    {
        var equipment = GenerateEquip(_ShipSlotsEquipmentService.GetPawnStateByItemId(shipItemId), useDefault: false);
        if (!fillEmptySlots)
            return equipment;

        foreach (var item in equipment.EquipmentItems.Where(IsEmpty))
        {
            if (_StatsService.TryGetDefaultSlotItem(_ShipSlotsEquipmentService.GetEquipmentSlotType(item.SlotId), out string? plainest))
                item.ItemData.ItemId = plainest;
        }

        return WithoutEmptySlots(equipment.EquipmentItems);
    }

    /// <summary>One entry for each slot. Abilities always are those of the ship's template.</summary>
    public Equipment GenerateEquip(IEnumerable<(EquipmentSlotDef Slot, string? ItemId)> slots, bool useDefault)
    {
        var equipment = new Equipment();
        foreach (var (slot, itemId) in slots)
        {
            bool fromTemplate = useDefault || slot.SlotType == EquipmentSlotType.Ability;
            equipment.EquipmentItems.Add(fromTemplate ? StockItem(slot, slot.DefaultItem) : OwnedItem(slot, itemId));
        }

        return equipment;
    }

    /// <summary>The upgrade points of an owned item. A unit that merges has its level on every stat that grows with it.</summary>
    public List<BuffData> GetBuffs(string itemId, int mergeTier = 0)
    {
        if (_UpgradeItemsService.GetState(itemId) is not { } upgrades)
            return [];
        if (mergeTier < 1)
            return upgrades.Stats.ConvertAll(stat => new BuffData { StatId = stat.StatId, BuffPoints = stat.AllUpgradeCount });

        int level = _UpgradeItemsService.GetUnitLevel(itemId);
        var family = _InventoryService.GetItemSubtype(_InventoryService.GetTemplateId(itemId));
        return _BuffStatService.GetMergeableBuffsByLevel(family, mergeTier, level)
            .ConvertAll(buff => new BuffData { StatId = buff.StatId, BuffPoints = level });
    }

    static bool IsEmpty(EquipmentItem item) => string.IsNullOrEmpty(item.ItemData.ItemId);

    static Equipment WithoutEmptySlots(IEnumerable<EquipmentItem> items) =>
        new() { EquipmentItems = [.. items.Where(item => !IsEmpty(item))] };

    T Read<T>(string path) where T : class => _ResourceLoaderService.LoadResource<T>(path)
        ?? throw new PlainException($"{ContentFiles.DisplayPath(path + ContentFiles.DataEnding)} is missing.");

    IEnumerable<EquipmentSlotDef> SlotsOf(string shipTemplateId) =>
        _ShipSlotsEquipmentService.GetPawnStateByModelId(shipTemplateId, tryGetState: false).Select(place => place.Slot);

    ShipBuild YardBuild(string shipTemplateId) => new()
    {
        ShipItemId = shipTemplateId,
        Rank = (int)_RankService.GetRank(shipTemplateId, tryFromItem: false),
        EquippedWeaponItemIds = [.. SlotsOf(shipTemplateId).Select(slot => slot.DefaultItem)],
    };

    /// <summary>A rank without builds uses those of the highest refits and, without any refits, those of the nearest rank.</summary>
    List<ShipBuild> BuildsFor(int matchRank)
    {
        int rank = _RanksShipBuilds.Contains(matchRank) ? matchRank : _MaxRank;
        return _RanksShipBuilds.Contains(rank)
            ? [.. _RanksShipBuilds[rank]]
            : [.. _RanksShipBuilds.MinBy(builds => Math.Abs(builds.Key - matchRank))!];
    }

    /// <summary>Removes the first spare item that fits the slot from the list and returns it.</summary>
    string ChooseFor(EquipmentSlotDef slot, List<string> spares, int matchRank)
    {
        if (slot.SlotType == EquipmentSlotType.Camouflage && _RanksCamos.Contains(matchRank))
            return _RanksCamos[matchRank].ChooseByRandom(paint => paint.Weight)?.CamoItemId ?? "";

        var kinds = _ShipSlotsEquipmentService.EquipmentItemDefs;
        if (spares.Find(id => kinds.GetValueOrDefault(id)?.EquipmentSlotType == slot.SlotType) is not { } spare)
            return slot.DefaultItem;
        spares.Remove(spare);
        return spare;
    }

    /// <summary>An item without upgrades. Its tier therefore only says that it is of a kind that merges.</summary>
    EquipmentItem StockItem(EquipmentSlotDef slot, string templateId) => new()
    {
        SlotId = slot.Id,
        ItemData = new() { ItemId = templateId, MergeTier = _ItemMergeModule.IsMergableItemByItemTypeId(templateId) ? 1 : 0 },
    };

    EquipmentItem OwnedItem(EquipmentSlotDef slot, string? itemId)
    {
        if (itemId is null)
            return new() { SlotId = slot.Id };
        int tier = _ItemMergeModule.GetTier(itemId);
        string templateId = _InventoryService.GetTemplateId(itemId);
        return new() { SlotId = slot.Id, ItemData = new() { ItemId = templateId, MergeTier = tier, Buffs = GetBuffs(itemId, tier) } };
    }
}
