using TamberLib.Tables;
using TamberLib.Tables.Defs;

namespace TamberLib.Trade.Shop;

/// <summary>
/// The prices of goods in dollars, at the best rates that the shops always offer, which excludes the daily shop. 0 for items that they do
/// not sell.
/// </summary>
sealed class ShopRates(Definitions defs)
{
    readonly Dictionary<string, decimal> _Rates = [];

    readonly ILookup<string, ShopItemPackDef> _Packs = defs.ShopItemPackDefs
        .Where(line => line.ItemId != CurrencyConstants.HolidayCurrencyItemId)
        .ToLookup(line => line.PackId);

    /// <summary>Equipment, ships and passes are sold under their own ids, currencies on the cards of their shop.</summary>
    List<ShopItemDef> Goods => field ??= defs.ShopItemDefs
        .FindAll(item => defs.InventoryItemDefDict.ContainsKey(item.Id) || defs.IAPShopItemDefDict.ContainsKey(item.Id));

    public decimal PriceOf(ShopItemDef item) => item.IAPId.Length > 0
        ? defs.IapRealPointsDefDict.GetValueOrDefault(item.IAPId)?.IAPRealPoints ?? 0
        : item.PriceItemCount * RateOf(item.PriceItemId);

    /// <summary>The shops' price for the same pack or, if there is none, the sum for its contents.</summary>
    public decimal WorthOf(string packId)
    {
        var contents = ContentsOf(packId);
        return Goods.Find(item => ContentsOf(item.Id).SetEquals(contents)) is { } same
            ? PriceOf(same)
            : _Packs[packId].Sum(line => line.Count * RateOf(line.ItemId));
    }

    /// <summary>Whether no other pack has more for the money. One that holds several things cannot be compared, and passes.</summary>
    public bool IsBest(ShopItemDef item) =>
        _Packs[item.Id].ToList() is not [{ Count: > 0 } line] || PriceOf(item) / line.Count <= RateOf(line.ItemId);

    HashSet<(string ItemId, int Count)> ContentsOf(string packId) => [.. _Packs[packId].Select(line => (line.ItemId, line.Count))];

    decimal RateOf(string itemId)
    {
        if (_Rates.TryGetValue(itemId, out decimal known))
            return known;

        // Currencies that could be exchanged in a circle would recurse for ever.
        _Rates[itemId] = 0;
        var prices =
            from item in Goods
            where _Packs[item.Id].Count() == 1
            let line = _Packs[item.Id].First()
            where line.ItemId == itemId && line.Count > 0
            let price = PriceOf(item) / line.Count
            where price > 0
            select price;
        return _Rates[itemId] = prices.DefaultIfEmpty().Min();
    }
}
