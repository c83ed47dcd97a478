using Quill.Signals;
using TamberLib.Tables;
using TamberLib.Trade.Offers;
using Zeph.Cards;
using Zeph.Events;
using Zeph.Pass;
using Zeph.Profile.Inventory;

namespace Zeph.Shop;

/// <summary>The card of an offer in the shop. The kinds differ in how they show its contents.</summary>
public abstract class BaseOfferShopItemWidget : ScreenWidget
{
    const float Margin = 24;

    [Dependency] readonly OffersService _OffersService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    OfferArt _Art = null!;
    Text _Name = null!, _Description = null!;
    OfferTerms _Terms = null!;
    OfferPrice _Price = null!;

    public string OfferId { get; private set; } = "";

    public Button Button => _Price.Button;

    /// <summary>The column below the title.</summary>
    protected RectTransform Head { get; private set; } = null!;

    /// <summary>The room to the left of the price.</summary>
    protected RectTransform Foot { get; private set; } = null!;

    /// <summary>What the picture leaves free at each side.</summary>
    protected abstract Insets ArtInsets { get; }

    /// <summary>Keeps the sentence beside the picture; 0 where the picture stands below it.</summary>
    protected virtual float DescriptionWidth => 0;

    public static T Build<T>(IElement parent, TextStyle title) where T : BaseOfferShopItemWidget, new()
    {
        var card = parent.Box(typeof(T).Name).Stretch().Add(new T());
        var contour = new Contour(Metrics.PanelCorner, Cut: 30);
        card._Art = OfferArt.Build(card, contour);
        card.RectTransform.SizeChanged += card.PlaceArt;
        card.PlaceArt();
        card.Head = card.Column(10).Along(Anchor.Top, 0, Margin, Margin);
        card._Name = card.Head.Label("", title).Rimmed().Shortened();
        card._Terms = OfferTerms.Build(card.Head, 18);
        card._Description = card.Head.Paragraph("", color: Palette.TextHi).Rimmed().Sized(card.DescriptionWidth, 0);
        card.Foot = card.Row(12, across: Align.End).Along(Anchor.Bottom, 0, Margin, Margin);
        card.ClickLight(contour, card.ShowOfferWindow);
        card._Price = OfferPrice.Build(card, card.ShowOfferWindow, width: 150).At(Anchor.BottomRight, Margin, Margin);
        card.Connect();
        return card;
    }

    public void Init(Offer offer)
    {
        bool isAnother = offer.Id != OfferId;
        OfferId = offer.Id;
        _Terms.Show(offer);
        _Price.Show(offer);
        if (!isAnother)
            return;

        _Name.Says(offer.Def.TitleLocalizationKey);
        _Description.Says(offer.Def.DescriptionLocalizationKey);
        _Art.Show(offer);
        Refresh(offer);
    }

    protected abstract void Refresh(Offer offer);

    void PlaceArt() => _Art.Stage.Stretch(ArtInsets);

    void ShowOfferWindow()
    {
        foreach (var content in _OffersService.GetOfferContents(OfferId))
        {
            var price = _ShopService.GetDescriptor(content.ShopId).PriceDescriptor;
            _SignalBus.ReportShopAction(AnalyticsShopType.MainShop, AnalyticsAction.Tap, AnalyticsShopCategory.Offers, OfferId, price);
        }

        _OffersService.ShowOfferWindow(OfferId, OfferSourceType.shop);
    }
}

/// <summary>A large offer, with a card for each thing in it.</summary>
public sealed class OfferPackShopItemWidget : BaseOfferShopItemWidget
{
    const float ItemHeight = 96;

    /// <summary>In square cards; a long card counts as two.</summary>
    const int WidestRow = 4;

    [Dependency] readonly ItemCardViewService _Cards = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    readonly List<ItemCardView> _CardViews = [];
    RectTransform _Items = null!;
    Text _OtherItems = null!;

    // The picture stands beside the sentence, or below it in a 4:3 window.
    protected override Insets ArtInsets => RectTransform.Size.X < 800 ? new(230, 140, 30, 122) : new(480, 70, 40, 122);
    protected override float DescriptionWidth => 430;

    protected override void OnConnected()
    {
        _Items = Foot.Row(8);
        _OtherItems = Foot.Label("", TextStyle.Figure(28));
        UntilDisconnected(() => _Cards.PushAll(_CardViews));
    }

    protected override void Refresh(Offer offer)
    {
        _Cards.PushAll(_CardViews);
        var goods = offer.Goods;
        int width = 0;
        foreach (var (templateId, count) in goods.TakeWhile(_ => width < WidestRow))
        {
            var type = _Cards.TypeFor(templateId, small: true);
            var delivery = goods.Select(line => line.ItemId);
            _CardViews.Add(_Cards.Pop(templateId, _Items, type: type, count: count, delivery: delivery).WithHeight(ItemHeight));
            width += _ShipService.CheckCompatability(templateId) ? 2 : 1;
        }

        int others = goods.Count - _CardViews.Count;
        _OtherItems.Shown(others > 0).Value = $"+{others}";
    }
}

/// <summary>A small offer of money and keys, the largest amount first.</summary>
public sealed class OfferCurrencyShopItemWidget : BaseOfferShopItemWidget
{
    const int MostLines = 3;

    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    readonly List<Text> _Lines = [];

    protected override Insets ArtInsets => new(12, 135, 12, 118);

    protected override void OnConnected()
    {
        var column = Foot.Column(4);
        while (_Lines.Count < MostLines)
            _Lines.Add(column.Label("", TextStyle.Figure(24)));
    }

    protected override void Refresh(Offer offer)
    {
        var amounts = offer.Goods
            .Where(line => _InventoryService.InventoryDefsDict[line.ItemId].Type == ItemConstants.CurrencyType)
            .OrderByDescending(line => line.Count)
            .Select(line => _TextIcons.Price(Heaps.ShownIdOf(line.ItemId), line.Count))
            .ToList();
        foreach (var (index, line) in _Lines.Index())
            line.Shown(index < amounts.Count).Value = amounts.ElementAtOrDefault(index) ?? "";
    }
}

/// <summary>A discount on the season's pass.</summary>
public sealed class OfferBattlePassItemWidget : BaseOfferShopItemWidget
{
    [Dependency] readonly BattlePassService _BattlePassService = null!;

    Text _Season = null!;

    // In a 4:3 window the sentence needs a second line.
    protected override Insets ArtInsets => new(12, RectTransform.Size.X < 400 ? 195 : 165, 12, 122);

    protected override void OnConnected()
    {
        _Season = Head.Label("", TextStyle.Row, Palette.Signal).Rimmed().Shortened();
        Listen<BattlePassSeasonChangedSignal>(_ => ShowSeason());
        FollowLanguage(ShowSeason);
    }

    protected override void Refresh(Offer offer) => ShowSeason();

    void ShowSeason() => _Season.Value = _BattlePassService.CurrentSeasonName;
}

/// <summary>A place in the shop for one offer, with the kind of card that it needs.</summary>
public sealed class OfferSlotContainer : Widget
{
    readonly Dictionary<OfferType, BaseOfferShopItemWidget> _Cards = [];

    /// <summary>Null while it is empty.</summary>
    public BaseOfferShopItemWidget? Card { get; private set; }

    public void Setup(Offer? offer)
    {
        Card = offer is null ? null : CardFor(offer.Type);
        foreach (var card in _Cards.Values)
            card.Shown(card == Card);
        this.Shown(offer is not null).Sharing(offer?.Type == OfferType.Big ? 1.9f : 1);
        Card?.Init(offer!);
    }

    BaseOfferShopItemWidget CardFor(OfferType type) => _Cards.GetValueOrDefault(type) ?? (_Cards[type] = type switch
    {
        OfferType.Big => BaseOfferShopItemWidget.Build<OfferPackShopItemWidget>(this, TextStyle.Headline),
        OfferType.Small => BaseOfferShopItemWidget.Build<OfferCurrencyShopItemWidget>(this, TextStyle.WindowTitle with { Raked = true }),
        _ => BaseOfferShopItemWidget.Build<OfferBattlePassItemWidget>(this, TextStyle.WindowTitle with { Raked = true }),
    });
}
