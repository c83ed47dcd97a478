using Quill.Shop;
using Vantor.Devices;

namespace Zeph.Shop;

/// <summary>Where a purchase was started.</summary>
public enum CartType { None, Default, PremiumShop }

/// <summary>Buys a product of the store that is not a pack. It grants nothing, and only notifies its listeners.</summary>
public sealed class PurchaseService
{
    [Dependency] readonly IAPService _IAPService = null!;

    public event Action<string, CartType, StoreDelivery>? IapValidationComplete;

    [UnusedByGame]
    public void PurchaseProduct(string productId, CartType cartType) => _IAPService.BuyProduct(
        productId, delivery => TransferProduct(delivery, cartType), code => Log.Error($"purchase error, code {code}"));

    void TransferProduct(StoreDelivery delivery, CartType cartType)
    {
        Log.Info("transfer product " + delivery.Product.Id);
        IapValidationComplete?.Invoke(delivery.Product.Id, cartType, delivery);
        _IAPService.ConfirmDelivery(delivery);
    }
}
