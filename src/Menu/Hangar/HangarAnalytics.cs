using Quill.Signals;
using Zeph.Profile.Inventory;
using Zeph.Shop;

namespace Zeph.Hangar;

/// <summary>Reports the player's choices and purchases on the ship screens to analytics.</summary>
sealed class HangarAnalytics
{
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public HangarAnalytics() => ContainerHolder.Container.Inject(this);

    public void ReportShip(InventoryActionType action, string shipId)
    {
        string model = _InventoryService.GetTemplateId(shipId);
        int rank = (int)_RankService.GetRank(model, tryFromItem: true);
        _SignalBus.ReportShip(action, _InventoryService.ZephInventoryDefsDict[model], rank);
    }

    public void ReportTap(AnalyticsShopCategory category, string modelId)
    {
        if (_ShopService.TryGetShopItemDef(modelId, out _))
            ReportShop(AnalyticsAction.Tap, category, modelId);
    }

    public void ReportPurchase(AnalyticsShopCategory category, CurrencyCategory spentOn, string modelId)
    {
        ReportShop(AnalyticsAction.Buy, category, modelId);
        _SignalBus.ReportExchange(spentOn, _ShopService.GetDescriptor(modelId));
    }

    void ReportShop(AnalyticsAction action, AnalyticsShopCategory category, string modelId) => _SignalBus.ReportShopAction(
        AnalyticsShopType.Inventory, action, category, modelId, _ShopService.GetDescriptor(modelId).PriceDescriptor);
}
