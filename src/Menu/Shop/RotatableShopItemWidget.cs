using TamberLib.Trade.Shop;
using Zeph.Cards;

namespace Zeph.Shop;

/// <summary>One slot of the daily shop: the item's card, and below it the price or the word that it is sold.</summary>
public sealed class RotatableShopItemWidget : ScreenWidget
{
    const float ButtonHeight = 46, BesideRank = 9;

    [Dependency] readonly ItemCardViewService _Cards = null!;
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;
    [Dependency] readonly ShopService _ShopService = null!;

    RectTransform _CardPlace = null!;
    Shape _Left = null!;
    Text _LeftText = null!, _Sold = null!;
    PriceButton _Buy = null!;
    Action? _OnClickCallback;

    public string ShopItemId { get; private set; } = "";

    public ItemCardView? Card { get; private set; }

    public Button Button => _Buy.Button;

    public static RotatableShopItemWidget Build(IElement parent)
    {
        var slot = parent.Column(8).Named("daily slot").Add(new RotatableShopItemWidget());
        slot._CardPlace = slot.Box("place").Grow();
        slot._Buy = slot.PriceButton(slot.ClickButton, ButtonHeight);
        slot._Sold = slot.Label("", TextStyle.Row, Palette.TextLow).Says("Shop/Sold").Aligned(TextAlign.Center).Sized(0, ButtonHeight);
        slot._Left = Ribbon.Plate(slot, Palette.Ink900.WithAlpha(0.86f)).At(Anchor.Top, 0, BesideRank);
        slot._LeftText = slot._Left.Label("", TextStyle.SmallLabel);
        slot.Connect();
        return slot;
    }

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

    protected override void OnConnected() => UntilDisconnected(ReturnCard);

    void ShowItem(ShopItemPackDef item)
    {
        ReturnCard();
        Card = _Cards.Pop(item.ItemId, _CardPlace, count: item.Count).Stretch();
    }

    void ReturnCard()
    {
        if (Card is null)
            return;

        Card.Button?.Navigable = true;
        _Cards.Push(Card);
        Card = null;
    }

    void ClickButton() => _OnClickCallback?.Invoke();
}
