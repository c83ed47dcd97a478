using TamberLib.Commands;
using TamberLib.Modules;
using VantorDI;

namespace TamberLib.Shop;

/// <summary>A module that delivers what was paid with real money.</summary>
public interface IBoughtIAP
{
    /// <summary>Inside the command, after the delivery: the shop item and the store's product.</summary>
    event Action<string, string>? IAPBought;
}

/// <summary>Delivers what was bought in the device's store. It trusts its caller: a backend must check the receipt first.</summary>
public sealed class IAPShopModule(ISharedLogic logic) : SharedLogicModule<IAPShopModuleState>(logic), IBoughtIAP
{
    [Dependency] readonly ShopModule _ShopModule = null!;

    public event Action<string, string>? IAPBought;

    [SharedCommand]
    public PurchaseResult PurchaseIAP(string shopId, string iapId, VantorPurchaseReceipt? receipt)
    {
        var result = _ShopModule.AddShopItemPack(shopId);
        if (result == PurchaseResult.Success)
            IAPBought?.Invoke(shopId, iapId);
        return result;
    }
}
