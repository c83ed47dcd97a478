using TamberLib.Fleet.Inventory;

namespace TamberLib.Trade.Shop;

/// <summary>Puts every item that has a price into a pool of the daily shop, at a discount, so that a new item needs no row there.</summary>
[ContentKind]
public sealed class DailyDeals
{
    public const string Path = "Config/DailyDeals";

    const string IdPrefix = "deal_";
    const long Percent = 100;

    public required IReadOnlyList<Deal> Deals { get; init; }

    /// <summary>The shop item, its pack and its entry in the pool; empty for an item that no deal covers.</summary>
    public IEnumerable<object> RowsFor(ItemSheet item)
    {
        var deal = Deals.FirstOrDefault(terms => terms.Types.Contains(item.Definition.Type));
        if (deal is null || item.Price is not var (currency, count))
            return [];

        string id = IdPrefix + item.Id;
        return
        [
            new ShopItemDef { Id = id, PriceItemId = currency, PriceItemCount = (int)(count * (Percent - deal.DiscountPercent) / Percent) },
            new ShopItemPackDef { PackId = id, ItemId = item.Id, Count = 1 },
            new RotatableShopSlotPoolDef
            {
                Id = id,
                PoolId = deal.PoolId,
                ShopItemId = id,
                MaxPurchaseCount = deal.MaxPurchaseCount,

                // Recently unlocked items come up more often than ones that the player has outgrown.
                Weight = item.Definition.AvailabilityLevel,
            },
        ];
    }

    /// <summary>The terms for some types of item.</summary>
    public sealed record Deal(string PoolId, IReadOnlyList<InventoryItemType> Types, int DiscountPercent, int MaxPurchaseCount);
}
