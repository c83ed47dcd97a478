/*
 * Keeps at most one browser payment in the saved state: a new one replaces the old, and only a
 * matching id clears it. PurchaseIAP clears the payment, then has ShopModule deliver the item
 * without charging a game currency.
 */
using TamberLib.State.Commands;

namespace TamberLib.Trade.Shop;

/// <summary>Delivers web purchases, and remembers a payment in progress across a restart.</summary>
public sealed class UKassaModule(ISharedLogic logic) : SharedLogicModule<UKassaModuleState>(logic), IBoughtIAP
{
    [Dependency] readonly ShopModule _ShopModule = null!;

    public event Action<string, string>? IAPBought;

    public UKassaPayment? ActivePayment => State.ActivePayment;

    [SharedCommand]
    public void CreateUKassaPayment(UKassaPayment payment) => State.ActivePayment = payment;

    [SharedCommand]
    public void RemoveUKassaPayment(string paymentId)
    {
        if (State.ActivePayment?.PaymentId == paymentId)
            State.ActivePayment = null;
    }

    [SharedCommand]
    public PurchaseResult PurchaseIAP(string shopId, string iapId, string paymentId)
    {
        RemoveUKassaPayment(paymentId);
        var result = _ShopModule.AddShopItemPack(shopId);
        // Listeners hear of a purchase only after its items have been added; an unknown shop item
        // raises nothing.
        if (result == PurchaseResult.Success)
            IAPBought?.Invoke(shopId, iapId);
        return result;
    }
}
