using Quill.Toolbox;
using Zeph.Cards;
using Zeph.Events;
using Zeph.UI.Timers;

namespace Zeph.Shop;

/// <summary>The card of a pack of money or keys, in any size. A free pack that has been taken shows when it returns.</summary>
public sealed class CurrencyShopItemWidget : ScreenWidget
{
    const float Margin = 16, SoldOutOpacity = 0.6f, ButtonHeight = 46;

    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;

    readonly Shape _Back, _Glow, _Hit, _Best, _X2BonusMarker;
    readonly CanvasGroup _Group;
    readonly ItemPicture _Picture;
    readonly Text _Amount;
    readonly PriceButton _Buy;
    readonly RectTransform _ReturnPlace;
    readonly Countdown _Return;
    readonly ShopItemEventMarkerView _EventMarker;
    Action? _OnClickCallback;

    public CurrencyShopItemWidget(IElement parent)
    {
        _Back = parent.Plate(Palette.Ink800, Contour.Card).BlendedTo(Palette.Ink850).Shadowed(Shadow.Button).AsColumn(8, Margin);
        _Back.Add(this);
        Connect();
        _Group = _Back.Add(new CanvasGroup());
        _Glow = _Back.Plate(Color.Clear).Stretch(new Insets(0, 0, 0, 60)).With(glow => glow.Blend = Blend.Glow);
        _Picture = _Icons.Picture(_Back).Grow();
        _Amount = _Back.Label("", TextStyle.Figure(28)).Aligned(TextAlign.Center);
        _Back.MakeClickable(Contour.Card, ClickButton);
        _Buy = _Back.PriceButton(ClickButton);
        _ReturnPlace = _Back.Row(along: Align.Center).Sized(0, ButtonHeight);
        _Return = new Countdown(_ReturnPlace);

        var ribbons = _Back.Column(6, across: Align.Start).At(Anchor.TopLeft, 12, 12);
        _Hit = Ribbon.Saying(ribbons, "Shop/Hit", Palette.PaidHi);
        _Best = Ribbon.Saying(ribbons, "Shop/Best", Palette.PaidHi);
        _X2BonusMarker = Ribbon.Saying(ribbons, "Shop/Doubled", Palette.Good);
        _EventMarker = new ShopItemEventMarkerView(ribbons);
    }

    public string ShopItemId { get; private set; } = "";

    public Button Button => _Buy.Button;

    /// <summary>Call it again when the player's money has changed, for the colour of the price.</summary>
    public void Setup(IAPPurchaseDescriptor pack, Action onClickCallback)
    {
        ShopItemId = pack.Id;
        _OnClickCallback = onClickCallback;
        this.Named(pack.Id);

        bool doubled = _ShopService.IsX2Reward(pack.Id), hit = _ShopService.IsHit(pack.Id), best = _ShopService.IsBest(pack.Id);
        var goods = pack.MainItem;
        string half = (goods.Count / 2).ToSpacedString();
        string shownId = Heaps.ShownIdOf(goods.ItemId);
        _Amount.Value = $"{_TextIcons.GetGlyphIcon(shownId)} {(doubled ? $"{half} + {half}" : goods.Count.ToSpacedString())}";
        _Picture.Show(Heaps.Of(goods.ItemId, doubled ? goods.Count / 2 : goods.Count));
        _Buy.Setup(pack.PriceDescriptor, _ShopService.EnoughCurrency(pack.Id));
        _EventMarker.Setup(pack.Id);
        _Hit.Shown(hit);
        _Best.Shown(best);
        _X2BonusMarker.Shown(doubled);

        _Glow.Color = _ItemCardViewService.TintOf(goods.ItemId).WithAlpha(0.3f);
        _Back.Bordered(hit || best ? Palette.Paid.WithAlpha(0.8f) : Palette.Line.WithAlpha(0.2f));

        bool available = _ShopService.GetPurchaseCurrencyItemAvailable(pack);
        _Group.Interactable = available;
        _Group.Alpha = available ? 1 : SoldOutOpacity;
        _Buy.Shown(available);
        _ReturnPlace.Shown(!available);
        _Return.CountDownTo(_ShopService.NextRotation);
    }

    void ClickButton() => _OnClickCallback?.Invoke();
}
