using Quill.Toolbox;
using Zeph.Cards;
using Zeph.Events;
using Zeph.UI.Timers;

namespace Zeph.Shop;

/// <summary>The card of a pack of money or keys, in any size. A free pack that has been taken shows when it returns.</summary>
public sealed class CurrencyShopItemWidget : ScreenWidget
{
    const float Margin = 16, SoldOutOpacity = 0.6f, ButtonHeight = 46;

    [Dependency] readonly ShopService _Shop = null!;
    [Dependency] readonly ItemCardViewService _Cards = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;

    Shape _Back = null!, _Glow = null!, _Hit = null!, _Best = null!, _X2BonusMarker = null!;
    CanvasGroup _Group = null!;
    ItemPicture _Picture = null!;
    Text _Amount = null!;
    PriceButton _Buy = null!;
    RectTransform _ReturnPlace = null!;
    Countdown _Return = null!;
    ShopItemEventMarkerView _EventMarker = null!;
    Action? _OnClickCallback;

    public string ShopItemId { get; private set; } = "";

    public Button Button => _Buy.Button;

    public static CurrencyShopItemWidget Build(IElement parent)
    {
        var back = parent.Plate(Palette.Ink800, Contour.Card).BlendedTo(Palette.Ink850).Shadowed(Shadow.Button).AsColumn(8, Margin);
        var card = back.Add(new CurrencyShopItemWidget());
        card.Connect();
        card._Back = back;
        card._Group = back.Add(new CanvasGroup());
        card._Glow = back.Plate(Color.Clear).Stretch(new Insets(0, 0, 0, 60)).With(glow => glow.Blend = Blend.Glow);
        card._Picture = card._Icons.Picture(back).Grow();
        card._Amount = back.Label("", TextStyle.Figure(28)).Aligned(TextAlign.Center);
        back.ClickLight(Contour.Card, card.ClickButton);
        card._Buy = back.PriceButton(card.ClickButton);
        card._ReturnPlace = back.Row(along: Align.Center).Sized(0, ButtonHeight);
        card._Return = new Countdown(card._ReturnPlace);

        var ribbons = back.Column(6, across: Align.Start).At(Anchor.TopLeft, 12, 12);
        card._Hit = Ribbon.Saying(ribbons, "Shop/Hit", Palette.PaidHi);
        card._Best = Ribbon.Saying(ribbons, "Shop/Best", Palette.PaidHi);
        card._X2BonusMarker = Ribbon.Saying(ribbons, "Shop/Doubled", Palette.Good);
        card._EventMarker = ShopItemEventMarkerView.Build(back).At(Anchor.TopRight, Metrics.CardCut, 12);
        return card;
    }

    /// <summary>Call it again when the player's money has changed, for the colour of the price.</summary>
    public void Setup(IAPPurchaseDescriptor pack, Action onClickCallback)
    {
        ShopItemId = pack.Id;
        _OnClickCallback = onClickCallback;
        this.Named(pack.Id);

        bool doubled = _Shop.IsX2Reward(pack.Id), hit = _Shop.IsHit(pack.Id), best = _Shop.IsBest(pack.Id);
        var goods = pack.MainItem;
        string half = (goods.Count / 2).ToSpacedString();
        string shownId = Heaps.ShownIdOf(goods.ItemId);
        _Amount.Value = $"{_TextIcons.GetGlyphIcon(shownId)} {(doubled ? $"{half} + {half}" : goods.Count.ToSpacedString())}";
        _Picture.Show(Heaps.Of(goods.ItemId, doubled ? goods.Count / 2 : goods.Count));
        _Buy.Setup(pack.PriceDescriptor, _Shop.EnoughCurrency(pack.Id));
        _EventMarker.Setup(pack.Id);
        _Hit.Shown(hit);
        _Best.Shown(best);
        _X2BonusMarker.Shown(doubled);

        _Glow.Color = _Cards.TintOf(goods.ItemId).WithAlpha(0.3f);
        _Back.Bordered(hit || best ? Palette.Paid.WithAlpha(0.8f) : Palette.Line.WithAlpha(0.2f));

        bool available = _Shop.GetPurchaseCurrencyItemAvailable(pack);
        _Group.Interactable = available;
        _Group.Alpha = available ? 1 : SoldOutOpacity;
        _Buy.Shown(available);
        _ReturnPlace.Shown(!available);
        _Return.To(_Shop.NextRotation);
    }

    void ClickButton() => _OnClickCallback?.Invoke();
}
