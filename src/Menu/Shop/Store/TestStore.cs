using System.Text.Json;
using Quill.Shop;
using Quill.UI.Windows;
using TamberLib.Trade.Shop;
using Vantor.Devices;
using Zeph.Contexts.Transitions;
using Zeph.Online;
using Zeph.UI.Windows;

namespace Zeph.Shop;

/// <summary>What the test store does with a purchase that the player has agreed to.</summary>
public enum TestStoreAnswer { Deliver, Refuse, Slow, AfterRestart }

/// <summary>A store on this device that takes no money. It sells every product of the definitions at its price there.</summary>
public sealed class TestStore : IStore
{
    public const double SlowSeconds = 8;

    static readonly JsonSerializerOptions _Json = new() { IncludeFields = true };

    [Dependency] readonly Dictionary<string, IapRealPointsDef> _IapRealPointsDefsDict = null!;
    [Dependency] readonly PurchaseProcessScreen _Overlay = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly OnlineSession _Session = null!;

    IStoreListener _Listener = null!;
    List<StoreDelivery> _Ledger = [];
    int _Sales;

    /// <summary>The currency of the store's prices.</summary>
    public string IsoCode { get; set; } = IAPService.DefaultCurrency;

    /// <summary>The preference that stores what has been "paid" and not yet confirmed, separately for each server's profile.</summary>
    string LedgerKey => $"TestStoreLedger{_Session.Server}";

    static Preferences Preferences => App.Current.Preferences;

    public void Initialize(IStoreListener listener)
    {
        _Listener = listener;
        _Ledger = ReadLedger();
        listener.OnInitialized();
        foreach (var delivery in _Ledger.ToList())
            listener.ProcessPurchase(delivery);
    }

    public StoreProduct? Find(string productId) => _IapRealPointsDefsDict.GetValueOrDefault(productId)?.IAPRealPoints is { } price
        ? new StoreProduct(productId, price, IsoCode, string.Create(App.Current.Interface.Numbers, $"{price:0.00} {IsoCode}"))
        : null;

    public void Buy(StoreProduct product) => _UIWindowsService.ScheduleWindowOpening<TestStoreWindow, TestStoreAnswer?, StoreProduct>(
        WindowsParameters.DefaultCritical with { BackButtonSupported = true }, product, answer => Answer(product, answer));

    public void Confirm(StoreDelivery delivery)
    {
        _Ledger.Remove(delivery);
        WriteLedger();
    }

    List<StoreDelivery> ReadLedger()
    {
        try
        {
            return JsonSerializer.Deserialize<List<StoreDelivery>>(Preferences.GetString(LedgerKey) ?? "[]") ?? [];
        }
        catch (JsonException exception)
        {
            Log.Error($"{Preferences.FileName}: '{LedgerKey}' cannot be read. {exception.Message}");
            return [];
        }
    }

    void Answer(StoreProduct product, TestStoreAnswer? answer)
    {
        switch (answer)
        {
            case TestStoreAnswer.Deliver:
                _Listener.ProcessPurchase(Sell(product));
                break;
            case TestStoreAnswer.Slow:
                DeliverSlowly(Sell(product));
                break;
            case TestStoreAnswer.AfterRestart:
                Sell(product);
                _Listener.OnPurchaseFailed(product, StoreFailure.Deferred);
                break;
            default:
                _Listener.OnPurchaseFailed(product, answer is null ? StoreFailure.UserCancelled : StoreFailure.Refused);
                break;
        }
    }

    StoreDelivery Sell(StoreProduct product)
    {
        var receipt = new VantorPurchaseReceipt
        {
            Store = VantorPurchaseReceipt.FAKE,
            TransactionID = $"{Clock.Current.UtcNow.Ticks}-{++_Sales}",
            Payload = product.Id,
        };
        var delivery = new StoreDelivery(product, JsonSerializer.Serialize(receipt, _Json));
        _Ledger.Add(delivery);
        WriteLedger();
        return delivery;
    }

    void DeliverSlowly(StoreDelivery delivery)
    {
        _Overlay.SetFade(1);
        Clock.Current.After(SlowSeconds, () =>
        {
            _Overlay.SetFade(0);
            _Listener.ProcessPurchase(delivery);
        });
    }

    void WriteLedger()
    {
        if (_Ledger.Count == 0)
            Preferences.Delete(LedgerKey);
        else
            Preferences.SetString(LedgerKey, JsonSerializer.Serialize(_Ledger));
        Preferences.Flush();
    }
}
