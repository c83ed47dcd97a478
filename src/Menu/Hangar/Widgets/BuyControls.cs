using Quill.Signals;
using TamberLib;
using Zeph.Shop;

namespace Zeph.Hangar.Widgets;

/// <summary>The button that buys a ship or an item, or the reason why it cannot be bought yet, with its price.</summary>
public sealed class BuyControls : ScreenWidget
{
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly PriceButton _Price;
    readonly ShopItemEventMarkerView _EventMarker;
    readonly Button _Locked;

    public BuyControls(IElement parent)
    {
        parent.Column().Named("buy").Add(this);
        _Price = this.PriceButton(Click, HangarPanel.ButtonHeight, primary: true);
        _Locked = this.Button("", Click, icon: "lock", height: HangarPanel.ButtonHeight).Named("locked");
        _Locked.Caption!.Shortened().Style = TextStyle.Label;
        _EventMarker = new ShopItemEventMarkerView(this).At(Anchor.TopRight, 16, -16);
        _EventMarker.RectTransform.IgnoresLayout = true;
        Connect();

        void Click() => Clicked?.Invoke();
    }

    /// <summary>Also raised for a locked item, so that the player can be told the reason.</summary>
    public event Action? Clicked;

    /// <summary>The visible one of the two buttons.</summary>
    public Button Button => _Locked.Object.Active ? _Locked : _Price.Button;

    /// <summary>Offers the template for its price, or says why this player cannot have it.</summary>
    public void Offer(string modelId, Action bought)
    {
        if (IsAvailable(modelId, out string reason))
            _ShopService.ShowPurchaseItemWindow(modelId, onSuccessCallback: bought);
        else
            _SignalBus.FireSignal(new RequirementsNotPassSignal(reason));
    }

    public void Setup(string modelId)
    {
        bool available = IsAvailable(modelId, out string reason);
        _Locked.Shown(!available).Caption!.Value = reason;
        _EventMarker.Setup(available ? modelId : "");
        _Price.Shown(available);
        if (!_ShopService.TryGetShopItemDef(modelId, out _))
            return;

        var price = _ShopService.GetDescriptor(modelId).PriceDescriptor;
        if (available)
            _Price.Setup(price, affordable: price.IsReal || _ShopService.EnoughCurrency(modelId));
        else if (!price.IsReal)
            _Locked.Caption!.Value = $"{reason}\n{_TextIcons.Price(price.PriceItemId, price.WholePrice)}";
    }

    bool IsAvailable(string modelId, out string reason)
    {
        reason = _Localization.Get("Hangar/NotForSale");
        return _ShopService.TryGetShopItemDef(modelId, out _) && _ShopService.CheckAvailability(modelId, out reason);
    }
}
