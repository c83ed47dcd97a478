using TamberLib.State.Commands;

namespace TamberLib.Trade.Shop;

/// <summary>A module that delivers purchases made with real money.</summary>
public interface IBoughtIAP
{
    /// <summary>Raised inside the command, after the delivery, with the shop item and the store's product.</summary>
    event Action<string, string>? IAPBought;
}

/// <summary>Delivers what was bought in the device's store. It trusts its caller: a backend must check the receipt first.</summary>
public sealed class IAPShopModule(ISharedLogic logic) : SharedLogicModule<IAPShopModuleState>(logic), IBoughtIAP
{
    /// <summary>A store repeats only the purchases that the game has not had time to confirm, which are always few.</summary>
    const int RememberedTransactions = 32;

    [Dependency] readonly ShopModule _ShopModule = null!;

    public event Action<string, string>? IAPBought;

    public bool HasDelivered(VantorPurchaseReceipt? receipt) => receipt?.TransactionID is { } id && State.Transactions.Contains(id);

    /// <summary>Refuses a receipt that has already been used.</summary>
    [SharedCommand]
    public PurchaseResult PurchaseIAP(string shopId, string iapId, VantorPurchaseReceipt? receipt)
    {
        if (HasDelivered(receipt) || _ShopModule.AddShopItemPack(shopId) != PurchaseResult.Success)
            return PurchaseResult.Error;

        Close(receipt);
        IAPBought?.Invoke(shopId, iapId);
        return PurchaseResult.Success;
    }

    /// <summary>From now on the receipt counts as used, and the game lets the store forget it.</summary>
    public void Close(VantorPurchaseReceipt? receipt)
    {
        if (receipt?.TransactionID is { Length: > 0 } id)
            State.Transactions = [.. State.Transactions.TakeLast(RememberedTransactions - 1), id];
    }
}
