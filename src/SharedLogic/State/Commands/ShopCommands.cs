/*
 * Sends the commands for purchases, payments, shop rotation and promo codes. A wrapper builds a
 * record, and Send runs it on the module that its ICommand interface names. Purchases return a
 * PurchaseResult to the caller at once; the other commands return nothing. The two IAP purchase
 * records also implement IPaidCommand, which sets them apart from a purchase through ShopModule.
 */
using TamberLib.Trade.Promo;
using TamberLib.Trade.Shop;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class ShopModule
    {
        /// <summary>
        /// Error has to be named here, because the default of PurchaseResult would read as success
        /// when the command was refused and nothing had been bought.
        /// </summary>
        [SharedCommand]
        public static PurchaseResult PurchaseItem(string id) => Send(new ShopModule_PurchaseItem(id), whenRefused: PurchaseResult.Error);
    }

    public static class IAPShopModule
    {
        /// <summary>
        /// The receipt may be null and is handed to the module as it is, so the module has to deal
        /// with a purchase that has none.
        /// </summary>
        [SharedCommand]
        public static PurchaseResult PurchaseIAP(string shopId, string iapId, VantorPurchaseReceipt? receipt) =>
            Send(new IAPShopModule_PurchaseIAP(shopId, iapId, receipt), whenRefused: PurchaseResult.Error);
    }

    public static class UKassaModule
    {
        /// <summary>
        /// Has the same name as the method of IAPShopModule but identifies the payment by a string
        /// id instead of a receipt. All three arguments are strings, so a wrong order would still
        /// compile.
        /// </summary>
        [SharedCommand]
        public static PurchaseResult PurchaseIAP(string shopId, string iapId, string paymentId) =>
            Send(new UKassaModule_PurchaseIAP(shopId, iapId, paymentId), whenRefused: PurchaseResult.Error);

        /// <summary>
        /// The whole payment goes into the record, so UKassaPayment must itself be serializable.
        /// Removing a payment needs only its id.
        /// </summary>
        [SharedCommand]
        public static void CreateUKassaPayment(UKassaPayment payment) => Send(new UKassaModule_CreateUKassaPayment(payment));

        [SharedCommand]
        public static void RemoveUKassaPayment(string paymentId) => Send(new UKassaModule_RemoveUKassaPayment(paymentId));
    }

    public static class RotatableShopModule
    {
        /// <summary>
        /// Returns nothing, so a caller that wants to know whether the rotation took place has to
        /// look at the module's state.
        /// </summary>
        [SharedCommand]
        public static void TryFreeRotate() => Send(new RotatableShopModule_TryFreeRotate());

        [UnusedByGame]
        [SharedCommand]
        public static void TryRotate() => Send(new RotatableShopModule_TryRotate());
    }

    public static class ZephShopModule
    {
        [SharedCommand]
        public static void TryFreeRotateShop() => Send(new ZephShopModule_TryFreeRotateShop());
    }

    public static class PromoModule
    {
        [SharedCommand]
        public static void UsePromo(string promocode, string function, string parameter) =>
            Send(new PromoModule_UsePromo(promocode, function, parameter));
    }
}

[MessagePackObject]
public sealed record ShopModule_PurchaseItem([property: Key(1)] string id) : ICommand<ShopModule, PurchaseResult>
{
    public PurchaseResult Run(ShopModule module) => module.PurchaseItem(id);
}

/// <summary>
/// IPaidCommand is part of the record, not of the wrapper, so it can still be recognized when the
/// command is read back from a log.
/// </summary>
[MessagePackObject]
public sealed record IAPShopModule_PurchaseIAP(
    [property: Key(1)] string shopId, [property: Key(2)] string iapId, [property: Key(3)] VantorPurchaseReceipt? receipt)
    : ICommand<IAPShopModule, PurchaseResult>, IPaidCommand
{
    public PurchaseResult Run(IAPShopModule module) => module.PurchaseIAP(shopId, iapId, receipt);
}

[MessagePackObject]
public sealed record UKassaModule_PurchaseIAP(
    [property: Key(1)] string shopId, [property: Key(2)] string iapId, [property: Key(3)] string paymentId)
    : ICommand<UKassaModule, PurchaseResult>, IPaidCommand
{
    public PurchaseResult Run(UKassaModule module) => module.PurchaseIAP(shopId, iapId, paymentId);
}

[MessagePackObject]
public sealed record UKassaModule_CreateUKassaPayment([property: Key(1)] UKassaPayment payment) : ICommand<UKassaModule>
{
    public void Run(UKassaModule module) => module.CreateUKassaPayment(payment);
}

[MessagePackObject]
public sealed record UKassaModule_RemoveUKassaPayment([property: Key(1)] string paymentId) : ICommand<UKassaModule>
{
    public void Run(UKassaModule module) => module.RemoveUKassaPayment(paymentId);
}

[MessagePackObject]
public sealed record RotatableShopModule_TryFreeRotate : ICommand<RotatableShopModule>
{
    public void Run(RotatableShopModule module) => module.TryFreeRotate();
}

[MessagePackObject]
public sealed record RotatableShopModule_TryRotate : ICommand<RotatableShopModule>
{
    public void Run(RotatableShopModule module) => module.TryRotate();
}

[MessagePackObject]
public sealed record ZephShopModule_TryFreeRotateShop : ICommand<ZephShopModule>
{
    public void Run(ZephShopModule module) => module.TryFreeRotateShop();
}

/// <summary>
/// The function and its parameter are stored next to the code, so a replay uses the values that
/// were sent and need not look the code up again.
/// </summary>
[MessagePackObject]
public sealed record PromoModule_UsePromo(
    [property: Key(1)] string promocode, [property: Key(2)] string function, [property: Key(3)] string parameter)
    : ICommand<PromoModule>
{
    public void Run(PromoModule module) => module.UsePromo(promocode, function, parameter);
}
