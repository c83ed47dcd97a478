using Quill.Signals;
using TamberLib.Fleet.Inventory;
using Zeph.Analytics;

namespace Zeph.Shop;

/// <summary>The analytics reports that all shops share.</summary>
static class ShopReports
{
    public static void ReportShopAction(
        this SignalBus bus, AnalyticsShopType shop, AnalyticsAction action, AnalyticsShopCategory category, string itemId,
        IAPPriceDescriptor price) => bus.FireSignal(
        new AnalyticsShopActionSignal(shop, action, category, itemId, price.Free ? "free" : price.PriceItemId, price.WholePrice));

    /// <summary>What the player has done with a whole ship, not with anything that she carries.</summary>
    public static void ReportShip(this SignalBus bus, InventoryActionType action, ZephInventoryItemDef ship, int rank) => bus.FireSignal(
        new AnalyticsInventoryActionSignal(ship.Id, rank, action, ship.Id, "", (int)ship.Rarity, EquipLevel: 0, "", Value: 0));

    /// <summary>What a pack has brought, and what it has cost.</summary>
    public static void ReportExchange(this SignalBus bus, CurrencyCategory category, IAPPurchaseDescriptor pack)
    {
        bus.ReportMoney(category, pack.Id, pack.MainItem.ItemId, pack.MainItem.Count);
        if (!pack.PriceDescriptor.Free)
            bus.ReportMoney(category, pack.Id, pack.PriceDescriptor.PriceItemId, -pack.PriceDescriptor.WholePrice);
    }
}
