using TamberLib.Fleet.Inventory;
using Zeph.Profile.Inventory;
using static TamberLib.Fleet.Inventory.InventoryItemType;

namespace Zeph.Events;

/// <summary>Tidies lists of templates and their counts. The given list is not changed.</summary>
public static class RewardItemUtils
{
    /// <summary>The best first. Types that are not listed come last.</summary>
    static readonly InventoryItemType[] _TypeOrder =
        [Ship, Pawn, Satellite, Weapon, Currency, Camouflage, BattlePass, BattlePassElite, BattlePassLevel, BattlePassExperience];

    public static IReadOnlyList<(string ItemId, int Count)> PrepareItems(
        IReadOnlyList<(string ItemId, int Count)> itemTemplates, InventoryService inventoryService, bool sort, bool stack)
    {
        var items = stack ? StackItems(itemTemplates, inventoryService) : itemTemplates;
        return sort ? SortItems(items, inventoryService) : items;
    }

    /// <summary>Adds up stackable items at the place of the first one.</summary>
    public static List<(string ItemId, int Count)> StackItems(
        IEnumerable<(string ItemId, int Count)> items, InventoryService inventoryService)
    {
        List<(string ItemId, int Count)> stacked = [];
        foreach (var (id, count) in items)
        {
            int place = inventoryService.InventoryDefsDict[id].Stackable ? stacked.FindIndex(item => item.ItemId == id) : -1;
            if (place < 0)
                stacked.Add((id, count));
            else
                stacked[place] = (id, stacked[place].Count + count);
        }

        return stacked;
    }

    public static List<(string ItemId, int Count)> SortItems(
        IEnumerable<(string ItemId, int Count)> items, InventoryService inventoryService) =>
    [
        .. items
            .OrderBy(item => RankOf(inventoryService.InventoryDefsDict[item.ItemId]))
            .ThenByDescending(item => inventoryService.ZephInventoryDefsDict.GetValueOrDefault(item.ItemId)?.Rarity)
            .ThenByDescending(item => item.Count),
    ];

    static int RankOf(InventoryItemDef def) =>
        Array.FindIndex(_TypeOrder, type => type.ToString() == def.Type) is >= 0 and var rank ? rank : _TypeOrder.Length;
}
