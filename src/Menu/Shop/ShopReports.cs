using Quill.Signals;
using TamberLib.Constants;
using Zeph.Signals;

namespace Zeph.Shop;

/// <summary>What every shop tells the analytics.</summary>
static class ShopReports
{
    public static void ReportShopAction(
        this SignalBus bus, AnalyticsShopType shop, AnalyticsAction action, AnalyticsShopCategory category, string itemId,
        IAPPriceDescriptor price) => bus.FireSignal(
        new AnalyticsShopActionSignal(shop, action, category, itemId, price.Free ? "free" : price.PriceItemId, price.WholePrice));

    /// <summary>Only gold and silver are followed.</summary>
    /// <param name="change">Negative for what is spent.</param>
    public static void ReportMoney(this SignalBus bus, CurrencyCategory category, string itemId, string currencyId, int change)
    {
        if (currencyId == CurrencyConstants.HardCurrencyItemId)
            bus.FireSignal(new HardCurrencySignal(category, itemId, change));
        else if (currencyId == CurrencyConstants.SoftCurrencyItemId)
            bus.FireSignal(new SoftCurrencySignal(category, itemId, change));
    }

    /// <summary>What a pack has brought, and what it has cost.</summary>
    public static void ReportExchange(this SignalBus bus, CurrencyCategory category, IAPPurchaseDescriptor pack)
    {
        bus.ReportMoney(category, pack.Id, pack.MainItem.ItemId, pack.MainItem.Count);
        if (!pack.PriceDescriptor.Free)
            bus.ReportMoney(category, pack.Id, pack.PriceDescriptor.PriceItemId, -pack.PriceDescriptor.WholePrice);
    }
}
