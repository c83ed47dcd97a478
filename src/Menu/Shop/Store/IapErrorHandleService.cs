using Quill.Services;
using Quill.Shop;
using TamberLib.Shop;
using Vantor.Devices;
using VantorDI;

namespace Zeph.Shop;

/// <summary>Grants what the store delivers while no purchase waits for it, such as after a restart.</summary>
public sealed class IapErrorHandleService : ILoadableService, IUnloadableService
{
    [Dependency] readonly IAPService _IAPService = null!;
    [Dependency] readonly IAPShopService _IAPShopService = null!;
    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;

    public void Load()
    {
        _IAPService.OnRestorePurchase += OnRestorePurchase;
        RestoreAll();
    }

    public void Unload() => _IAPService.OnRestorePurchase -= OnRestorePurchase;

    void OnRestorePurchase(StoreDelivery delivery) => RestoreAll();

    void RestoreAll()
    {
        Log.Info($"Purchase to restore count: {_IAPService.NotHandledPurchases.Count}");
        while (_IAPService.NotHandledPurchases.TryDequeue(out var delivery))
        {
            string product = delivery.Product.Id;
            string pack = PackOf(product);
            Log.Info($"start restoring: iapId = '{product}' savedPurchaseId = '{pack}'");
            if (_IAPShopService.Grant(pack, delivery) == PurchaseResult.Success)
                Log.Info("complete restoring: " + product);
        }
    }

    /// <summary>Only the remembered pack tells a doubled pack from its origin, and what a substituted product stood for.</summary>
    string PackOf(string productId)
    {
        string remembered = IAPShopService.GetLastPurchaseId();
        bool fits = _ShopModule.GetPurchaseDef(remembered)?.ShopDef.IAPId == productId;
        return fits ? remembered : _IAPMapService.FindPack(productId) ?? remembered;
    }
}
