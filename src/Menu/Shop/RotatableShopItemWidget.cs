using TamberLib.Trade.Shop;
using Zeph.Cards;

namespace Zeph.Shop;

/// <summary>One slot of the daily shop: the item's card, and below it the price or the word that it is sold.</summary>
public sealed class RotatableShopItemWidget : ScreenWidget
{
    const float ButtonHeight = 46, BesideRank = 9;

    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;
    [Dependency] readonly ShopService _ShopService = null!;

    readonly RectTransform _CardPlace;
    readonly Shape _Left;
    readonly Text _LeftText, _Sold;
    readonly PriceButton _Buy;
    Action? _OnClickCallback;

    public RotatableShopItemWidget(IElement parent)
    {
        parent.Column(8).Named("daily slot").Add(this);
        _CardPlace = this.Box("place").Grow();
        _Buy = this.PriceButton(ClickButton, ButtonHeight);
        _Sold = this.Label("", TextStyle.Row, Palette.TextLow).Says("Shop/Sold").Aligned(TextAlign.Center).Sized(0, ButtonHeight);
        _Left = Ribbon.Plate(this, Palette.Ink900.WithAlpha(0.86f)).At(Anchor.Top, 0, BesideRank);
        _LeftText = _Left.Label("", TextStyle.SmallLabel);
        Connect();
        UntilDisconnected(ReturnCard);
    }

    public string ShopItemId { get; private set; } = "";

    public ItemCardView? Card { get; private set; }

    public Button Button => _Buy.Button;

    public void Setup(IAPPurchaseDescriptor pack, Action onClickCallback)
    {
        _OnClickCallback = onClickCallback;
        if (pack.Id != ShopItemId)
            ShowItem(pack.MainItem);
        ShopItemId = pack.Id;

        int left = _RotatableShopService.GetCanPurchaseCount(pack.Id);
        Card!.Mark = left > 0 ? CardMark.None : CardMark.Taken;
        Card.ClickCallback = left > 0 ? ClickButton : null;
        Card.Button?.Navigable = false;
        _Buy.Shown(left > 0).Setup(pack.PriceDescriptor, _ShopService.EnoughCurrency(pack.Id));
        _Sold.Shown(left == 0);
        _Left.Shown(left > 1);
        _LeftText.Says(Constants.MenuStringKeys.LeftTodayItemCountKey, left);
    }

    void ShowItem(ShopItemPackDef item)
    {
        ReturnCard();
        Card = _ItemCardViewService.Pop(item.ItemId, _CardPlace, count: item.Count).Stretch();
    }

    void ReturnCard()
    {
        if (Card is null)
            return;

        Card.Button?.Navigable = true;
        _ItemCardViewService.Push(Card);
        Card = null;
    }

    void ClickButton() => _OnClickCallback?.Invoke();
}
