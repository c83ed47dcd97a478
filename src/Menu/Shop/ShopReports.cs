using Quill.Signals;
using Zeph.Analytics;
using Zeph.Signals;

namespace Zeph.Shop;

/// <summary>What every shop tells the analytics.</summary>
static class ShopReports
{
    public static void ReportShopAction(
        this SignalBus bus, AnalyticsShopType shop, AnalyticsAction action, AnalyticsShopCategory category, string itemId,
        IAPPriceDescriptor price) => bus.FireSignal(
        new AnalyticsShopActionSignal(shop, action, category, itemId, price.Free ? "free" : price.PriceItemId, price.WholePrice));

    /// <summary>What a pack has brought, and what it has cost.</summary>
    public static void ReportExchange(this SignalBus bus, CurrencyCategory category, IAPPurchaseDescriptor pack)
    {
        bus.ReportMoney(category, pack.Id, pack.MainItem.ItemId, pack.MainItem.Count);
        if (!pack.PriceDescriptor.Free)
            bus.ReportMoney(category, pack.Id, pack.PriceDescriptor.PriceItemId, -pack.PriceDescriptor.WholePrice);
    }
}
