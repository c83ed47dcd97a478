/*
 * Modify finds the catalogue items that DoubleReward rows name as their origin and adds a copy of
 * each, under the same id plus the suffix. The copy keeps the price and the store product, and
 * only its pack counts change. An origin that is not in the catalogue gets no copy.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Tables;

namespace TamberLib.Trade.Shop;

/// <summary>Adds the copies of shop items that give twice as much for the same price: the bonus of a first purchase.</summary>
public sealed class GenerateShopItemsDoubleRewardProcessor
{
    public const string Suffix = "_x2";

    [Dependency] readonly List<GenerateShopItemDef> _GenerateShopItemDefs = null!;
    [Dependency] readonly Dictionary<string, InventoryItemDef> _InventoryDefsDict = null!;

    public void Modify(OrderedDictionary<string, PreparedShopDef> catalogue)
    {
        var origins = _GenerateShopItemDefs
            .Where(def => def.Type == GeneratedShopItemType.DoubleReward)
            .Select(def => def.OriginShopItemId)
            .ToHashSet();
        // ToList completes the query before the first Add, because adding during the enumeration
        // would throw. Add also throws if the suffixed id is already taken.
        foreach (var copy in catalogue.Values.Where(item => origins.Contains(item.ShopDef.Id)).Select(Doubled).ToList())
            catalogue.Add(copy.ShopDef.Id, copy);
    }

    PreparedShopDef Doubled(PreparedShopDef origin)
    {
        var item = new ShopItemDef
        {
            Id = origin.ShopDef.Id + Suffix,
            PriceItemId = origin.ShopDef.PriceItemId,
            PriceItemCount = origin.ShopDef.PriceItemCount,
            IAPId = origin.ShopDef.IAPId,
            Name = origin.ShopDef.Name,
        };
        var pack = origin.PackDefs
            .Select(line => new ShopItemPackDef { PackId = item.Id, ItemId = line.ItemId, Count = DoubledCount(line) });
        return new PreparedShopDef(item, [.. pack]);
    }

    /// <summary>
    /// A stackable line of 50 becomes 100; unstackable items and the holiday currency keep their
    /// count. An item without a definition throws.
    /// </summary>
    int DoubledCount(ShopItemPackDef line) =>
        _InventoryDefsDict[line.ItemId].Stackable && line.ItemId != CurrencyConstants.HolidayCurrencyItemId ? 2 * line.Count : line.Count;
}
