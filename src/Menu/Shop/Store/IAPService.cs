using Quill.Services;
using Vantor.Devices;

namespace Quill.Shop;

/// <summary>The game's one client of the store. It knows products only, and runs one purchase at a time.</summary>
public sealed class IAPService : ILoadableService, IStoreListener
{
    public const string DefaultCurrency = "USD";

    [Dependency] readonly ICurrencyCodesProvider _CurrencyCodesProvider = null!;
    [Dependency] readonly IStore _Store = null!;

    Purchase? _CurrentPurchase;

    public event Action? InappsInitialized;

    /// <summary>Raised when a delivery that no running purchase was waiting for has joined <see cref="NotHandledPurchases"/>.</summary>
    public event Action<StoreDelivery>? OnRestorePurchase;

    /// <summary>Raised when the store refuses a product whose delivery it had deferred.</summary>
    public event Action<StoreProduct>? OnDeferredRefused;

    public enum ErrorCode { PurchasingNotInitialized, OtherPurchaseInProgress, ProductNotFound, CriticalFailure, Deferred, UserCancelled }

    public bool Initialized { get; private set; }

    public bool IsPurchasing => _CurrentPurchase is not null;

    /// <summary>Oldest first.</summary>
    public Queue<StoreDelivery> NotHandledPurchases { get; } = [];

    public void Load()
    {
        Log.Info("Iap load");
        _Store.Initialize(this);
    }

    /// <param name="onSuccess">Must make sure that the delivery is confirmed, otherwise it comes again at the next start.</param>
    /// <param name="onAccepted">Runs just before the store is asked, if nothing prevents the purchase.</param>
    public void BuyProduct(string productId, Action<StoreDelivery>? onSuccess, Action<ErrorCode>? onFail, Action? onAccepted = null)
    {
        if (!Initialized)
        {
            Refuse("Purchasing is not initialized", ErrorCode.PurchasingNotInitialized);
        }
        else if (IsPurchasing)
        {
            Refuse("Current purchase in progress", ErrorCode.OtherPurchaseInProgress);
        }
        else if (GetStoreProduct(productId) is not { } product)
        {
            Refuse("No product found with id: " + productId, ErrorCode.ProductNotFound);
        }
        else
        {
            onAccepted?.Invoke();
            _CurrentPurchase = new Purchase(productId, onSuccess, onFail);
            _Store.Buy(product);
        }

        void Refuse(string message, ErrorCode code)
        {
            Log.Error(message);
            onFail?.Invoke(code);
        }
    }

    public void ConfirmDelivery(StoreDelivery delivery) => _Store.Confirm(delivery);

    public StoreProduct? GetStoreProduct(string productId)
    {
        if (Initialized)
            return _Store.Find(productId);

        Log.Error("inapps not initialized yet");
        return null;
    }

    public decimal GetPrice(string productId) => GetStoreProduct(productId)?.Price ?? 0;

    /// <summary>Empty for an unknown product.</summary>
    public string GetProductISOCurrencyCode(string productId) => GetStoreProduct(productId)?.IsoCode switch
    {
        null => "",
        "" => DefaultCurrency,
        var code => code,
    };

    /// <summary>The symbol that stands beside its price; empty for an unknown product or currency.</summary>
    public string GetProductCurrencyCode(string productId) => _CurrencyCodesProvider.GetCurrencyCode(GetProductISOCurrencyCode(productId));

    void IStoreListener.OnInitialized()
    {
        Initialized = true;
        InappsInitialized?.Invoke();
    }

    void IStoreListener.OnInitializeFailed(string reason) => Log.Error("Billing failed to initialize! " + reason);

    void IStoreListener.ProcessPurchase(StoreDelivery delivery)
    {
        Log.Info("Purchase OK: " + delivery.Product.Id);
        if (EndPurchaseOf(delivery.Product) is { } purchase)
        {
            purchase.OnSuccess?.Invoke(delivery);
            return;
        }

        NotHandledPurchases.Enqueue(delivery);
        OnRestorePurchase?.Invoke(delivery);
    }

    void IStoreListener.OnPurchaseFailed(StoreProduct product, StoreFailure reason)
    {
        Log.Info(reason == StoreFailure.Deferred
            ? "Purchase deferred: " + product.Id
            : $"Purchase failed. item: {product.Id} reason: {reason}");
        if (EndPurchaseOf(product) is { } purchase)
        {
            purchase.OnFail?.Invoke(reason switch
            {
                StoreFailure.UserCancelled => ErrorCode.UserCancelled,
                StoreFailure.Deferred => ErrorCode.Deferred,
                _ => ErrorCode.CriticalFailure,
            });
        }
        else if (reason != StoreFailure.Deferred)
        {
            OnDeferredRefused?.Invoke(product);
        }
    }

    /// <summary>The purchase ends before its callback runs, so that a callback that throws blocks no later one.</summary>
    Purchase? EndPurchaseOf(StoreProduct product)
    {
        if (_CurrentPurchase is not { } purchase || purchase.ProductId != product.Id)
            return null;

        _CurrentPurchase = null;
        return purchase;
    }

    sealed record Purchase(string ProductId, Action<StoreDelivery>? OnSuccess, Action<ErrorCode>? OnFail);
}
