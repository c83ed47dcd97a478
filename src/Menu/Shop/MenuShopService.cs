/*
 * Ties the shop panel to the services that change its goods, and turns clicks into purchases. From
 * Load on, signals, service events and an alarm for the currency shop lead to RefreshShopItems,
 * which marks the panel stale and tells the listeners. BuyDaily and BuyPack check availability,
 * report to analytics and go through Buy, which picks between an immediate purchase and the
 * purchase window. BuyRotation asks the player first and then buys through the shop service
 * directly.
 */
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Trade.Shop;
using Zeph.UI.Windows;

namespace Zeph.Shop;

/// <summary>Opens the shop on request, keeps its cards up to date, and handles the clicks on them.</summary>
public sealed class MenuShopService : ILoadableService, IUnloadableService
{
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;
    [Dependency] readonly OffersService _OffersService = null!;
    [Dependency] readonly IAPShopService _IAPShopService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly ShopPanel _Panel = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    readonly Alarm _Rotation = new();

    public void Load()
    {
        RefreshShopItems();
        _SignalBus.Subscribe<OpenShopSignal>(OnOpenShop, this);
        _SignalBus.Subscribe<ShopItemPurchasedSignal>(_ => RefreshShopItems(), this);
        _SignalBus.Subscribe<RotatableShopRefreshSignal>(_ => RefreshShopItems(), this);
        _SignalBus.Subscribe<RefreshDropRouletteSignal>(_ => RefreshShopItems(), this);
        _IAPShopService.OnInappsInitialized += RefreshShopItems;
        _Localization.OnChangeLocale += RefreshShopItems;
        // Refreshed offers only make the panel stale; ShopItemRefreshedSignal is not fired for
        // them.
        _OffersService.OffersRefreshed += _Panel.MarkStale;
        TryToRotateCurrencyShop();
    }

    /// <summary>
    /// An event attached with += in Load needs its -= here, or the service behind it would go on
    /// calling this object after Unload. Stopping the alarm ends the chain of currency rotations.
    /// </summary>
    public void Unload()
    {
        _Rotation.Stop();
        _IAPShopService.OnInappsInitialized -= RefreshShopItems;
        _Localization.OnChangeLocale -= RefreshShopItems;
        _OffersService.OffersRefreshed -= _Panel.MarkStale;
    }

    public void RefreshShopItems()
    {
        _Panel.MarkStale();
        _SignalBus.FireSignal(new ShopItemRefreshedSignal());
    }

    /// <summary>
    /// A free pack sends no Tap, yet its purchase is reported, under CurrencyCategory.Buy instead
    /// of Daily. BuyPack does the reverse: it reports the tap on a free pack and leaves out the
    /// purchase.
    /// </summary>
    public void BuyDaily(IAPPurchaseDescriptor pack)
    {
        if (!_RotatableShopService.GetPurchaseAvailable(pack.Id))
            return;

        if (!pack.PriceDescriptor.Free)
            Report(AnalyticsAction.Tap);
        Buy(pack, () =>
        {
            Report(AnalyticsAction.Buy);
            _SignalBus.ReportExchange(pack.PriceDescriptor.Free ? CurrencyCategory.Buy : CurrencyCategory.Daily, pack);
        });

        void Report(AnalyticsAction action) => _SignalBus.ReportShopAction(
            AnalyticsShopType.MainShop, action, AnalyticsShopCategory.Daily, pack.MainItem.ItemId, pack.PriceDescriptor);
    }

    public void BuyPack(IAPPurchaseDescriptor pack, AnalyticsShopCategory category)
    {
        if (!_ShopService.GetPurchaseCurrencyItemAvailable(pack))
            return;

        Report(AnalyticsAction.Tap);
        Buy(pack, () =>
        {
            if (pack.PriceDescriptor.Free)
                return;

            Report(AnalyticsAction.Buy);
            // Of the paid packs, only gold and banknotes also count as an exchange.
            if (category is AnalyticsShopCategory.Gold or AnalyticsShopCategory.Banknotes)
                _SignalBus.ReportExchange(CurrencyCategory.Buy, pack);
        });

        void Report(AnalyticsAction action) =>
            _SignalBus.ReportShopAction(AnalyticsShopType.MainShop, action, category, pack.Id, pack.PriceDescriptor);
    }

    /// <summary>Rotates the daily shop early, if the player agrees to lose its current goods.</summary>
    public void BuyRotation()
    {
        if (_RotatableShopService.PurchasedRotationShopId?.ShopDef is not { } rotation)
            return;

        // Comes before the question, so the player is not asked to confirm a price that is out of
        // reach.
        if (!_ShopService.EnoughCurrency(rotation.Id))
        {
            _ShopService.ShowNotEnoughMoney(rotation.Id);
            return;
        }

        // Read before the dialog opens and kept for its callback. If NextRotation differs by the
        // time the player agrees, nothing is bought, and the goods that have just arrived stay.
        var nextForFree = _RotatableShopService.NextRotation;
        string price = _ShopService.GetDescriptor(rotation.Id).PriceDescriptor.PriceText;
        string button = _Localization.Get("Shop/Rotate");
        var question = new DialogWindow.SetupData(
            button, _Localization.Format("Shop/Rotate/Ask", price), _Localization.Get("Shop/Rotate/Hint"), OkText: button);
        DialogWindow.Ask(_UIWindowsService, WindowsParameters.Default with { Only = true }, question, () =>
        {
            // The shop may have rotated for free while the question was open.
            if (_RotatableShopService.NextRotation == nextForFree)
                _ShopService.PurchaseItem(rotation.Id);
        });
    }

    /// <summary>
    /// A gift is bought at once, and onSuccess runs before this returns, but only if the result is
    /// Success. Anything else goes to the purchase window, which receives onSuccess as its
    /// callback, so callers must not count on the purchase being finished when Buy returns.
    /// </summary>
    void Buy(IAPPurchaseDescriptor pack, Action onSuccess)
    {
        if (!pack.IsGift)
            _ShopService.ShowPurchaseItemWindow(pack.Id, onSuccessCallback: onSuccess);
        else if (_ShopService.PurchaseItem(pack.Id) == PurchaseResult.Success)
            onSuccess();
    }

    void OnOpenShop(OpenShopSignal signal)
    {
        // The tab is chosen before the switch of screens. If the shop is already open, this is all
        // that happens, and no second entry goes into the history.
        if (signal.TabId is { } tab)
            _Panel.ShowTab(tab);
        if (!_UIPanelService.IsCurrentState<ShopUIState>())
            _UIPanelService.SwitchToState<ShopUIState>(needSaveHistory: true);
    }

    /// <summary>
    /// Passes itself to the alarm, so each run arranges the next. NextRotation has to be read after
    /// the attempt to rotate, or the alarm would be set for the time that has just passed.
    /// </summary>
    void TryToRotateCurrencyShop()
    {
        _ShopService.TryToRotateCurrencyShop();
        RefreshShopItems();
        _Rotation.Set(_ShopService.NextRotation, TryToRotateCurrencyShop);
    }
}
