/*
 * Draws the offers of the shop as cards, one per slot. OfferSlotContainer.Setup picks the card for
 * the offer's type, builds it on first use, hides the others and calls Init on it. Init, in the
 * shared base class, updates terms and price on every call, but title, picture and contents only
 * when the offer's Id changes; the contents are left to each kind's Refresh. A click on a card
 * reports the tap and opens the offer's window, where the flow leaves these classes.
 */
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

    readonly OfferArt _Art;
    readonly Text _Name, _Description;
    readonly OfferTerms _Terms;
    readonly OfferPrice _Price;

    /// <param name="artInsets">What the picture leaves free at each side, by the card's width.</param>
    /// <param name="descriptionWidth">Keeps the sentence beside the picture; 0 where the picture stands below it.</param>
    protected BaseOfferShopItemWidget(IElement parent, TextStyle title, Func<float, Insets> artInsets, float descriptionWidth = 0)
    {
        // GetType gives the derived class, so the box carries the name of the actual kind of card.
        parent.Box(GetType().Name).Stretch().Add(this);
        var contour = new Contour(Metrics.PanelCorner, Cut: 30);
        _Art = new OfferArt(this, contour);
        // The insets depend on the width, so the picture is placed again at each change of size;
        // the direct call below sets it for the size at the start.
        RectTransform.SizeChanged += PlaceArt;
        PlaceArt();
        Head = this.Column(10).Along(Anchor.Top, 0, Margin, Margin);
        _Name = Head.Label("", title).Rimmed().Fitted();
        _Terms = new OfferTerms(Head, 18);
        _Description = Head.Paragraph("", color: Palette.TextHi).Rimmed().Sized(descriptionWidth, 0);
        Foot = this.Row(12, across: Align.End).Along(Anchor.Bottom, 0, Margin, Margin);
        // The card as a whole and its price are given the same action: both open the window, and
        // neither buys directly.
        this.MakeClickable(contour, ShowOfferWindow);
        _Price = new OfferPrice(this, ShowOfferWindow, width: 150).At(Anchor.BottomRight, Margin, Margin);
        Connect();

        void PlaceArt() => _Art.Stage.Stretch(artInsets(RectTransform.Size.X));
    }

    /// <summary>
    /// The offer last passed to Init. It stays when the slot hides the card, so the same offer can
    /// come back without being drawn anew.
    /// </summary>
    public string OfferId { get; private set; } = "";

    public Button Button => _Price.Button;

    /// <summary>The column below the title.</summary>
    protected RectTransform Head { get; }

    /// <summary>The room to the left of the price.</summary>
    protected RectTransform Foot { get; }

    public void Init(Offer offer)
    {
        // Must be worked out before OfferId is overwritten in the next step, or it would be false
        // every time.
        bool isAnother = offer.Id != OfferId;
        OfferId = offer.Id;
        _Terms.Show(offer);
        _Price.Show(offer);
        // Title, picture and contents count as fixed for an Id, which spares the cards a rebuild
        // at every refresh. Whatever can change while the offer stays the same must be shown above
        // this line or, as with the season's name, follow its own signal.
        if (!isAnother)
            return;

        _Name.Says(offer.Def.TitleLocalizationKey);
        _Description.Says(offer.Def.DescriptionLocalizationKey);
        _Art.Show(offer);
        Refresh(offer);
    }

    /// <summary>
    /// Called by Init, not by the base constructor, so the fields that a derived constructor fills
    /// are ready here.
    /// </summary>
    protected abstract void Refresh(Offer offer);

    void ShowOfferWindow()
    {
        // Sends one Tap for each content of the offer, with that content's own price but the same
        // OfferId: three contents give three reports and a single window.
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
    const int MaxRowWidth = 4;

    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    readonly List<ItemCardView> _CardViews = [];
    readonly RectTransform _Items;
    readonly Text _OtherItems;

    /// <summary>The picture stands beside the sentence, or below it in a 4:3 window.</summary>
    public OfferPackShopItemWidget(IElement parent)
        : base(parent, TextStyle.Headline, width => width < 800 ? new(230, 140, 30, 122) : new(480, 70, 40, 122), descriptionWidth: 430)
    {
        _Items = Foot.Row(8);
        _OtherItems = Foot.Label("", TextStyle.Figure(28));
        // The cards are borrowed from the service, so they go back to it when the widget is
        // disconnected.
        UntilDisconnected(() => _ItemCardViewService.PushAll(_CardViews));
    }

    protected override void Refresh(Offer offer)
    {
        // Returns the cards of the previous offer first. The count of the goods left over, further
        // down, relies on the list being empty at this point.
        _ItemCardViewService.PushAll(_CardViews);
        var goods = offer.Goods;
        int width = 0;
        foreach (var (templateId, count) in goods)
        {
            // Tests the width of the cards placed so far: four square cards or two long ones end
            // the row. Three square cards make 3, so a long one may still follow and bring it to
            // 5.
            if (width >= MaxRowWidth)
                break;
            var type = _ItemCardViewService.TypeFor(templateId, small: true);
            // Each card is given the whole delivery, including goods that get no card of their
            // own.
            var delivery = goods.Select(line => line.ItemId);
            var card = _ItemCardViewService.Pop(templateId, _Items, type: type, count: count, delivery: delivery);
            _CardViews.Add(card.WithHeight(ItemHeight));
            width += _ShipService.CheckCompatability(templateId) ? 2 : 1;
        }

        // With six goods and four cards this is 2, and the label reads "+2"; at 0 the label is
        // hidden.
        int others = goods.Count - _CardViews.Count;
        _OtherItems.Shown(others > 0).Value = $"+{others}";
    }
}

/// <summary>A small offer of money and keys, the largest amount first.</summary>
public sealed class OfferCurrencyShopItemWidget : BaseOfferShopItemWidget
{
    const int MaxLines = 3;

    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    readonly List<Text> _Lines = [];

    public OfferCurrencyShopItemWidget(IElement parent)
        : base(parent, TextStyle.WindowTitle with { Raked = true }, _ => new(12, 135, 12, 118))
    {
        var column = Foot.Column(4);
        while (_Lines.Count < MaxLines)
            _Lines.Add(column.Label("", TextStyle.Figure(24)));
    }

    protected override void Refresh(Offer offer)
    {
        // Goods that are not currency are left out. The sort goes by bare count, whatever the
        // currency: 500 of one stands above 20 of another.
        var amounts = offer.Goods
            .Where(line => _InventoryService.InventoryDefsDict[line.ItemId].Type == ItemConstants.CurrencyType)
            .OrderByDescending(line => line.Count)
            .Select(line => _TextIcons.Price(Heaps.ShownIdOf(line.ItemId), line.Count))
            .ToList();
        // Amounts past the third have no line and are dropped. With two amounts, the third line is
        // hidden and emptied, so nothing of the previous offer remains.
        foreach (var (index, line) in _Lines.Index())
            line.Shown(index < amounts.Count).Value = amounts.ElementAtOrDefault(index) ?? "";
    }
}

/// <summary>A discount on the season's pass.</summary>
public sealed class OfferBattlePassItemWidget : BaseOfferShopItemWidget
{
    [Dependency] readonly BattlePassService _Pass = null!;

    readonly Text _Season;

    /// <summary>The picture leaves room for a second line, which the sentence needs in a 4:3 window.</summary>
    public OfferBattlePassItemWidget(IElement parent)
        : base(parent, TextStyle.WindowTitle with { Raked = true }, width => new(12, width < 400 ? 195 : 165, 12, 122))
    {
        _Season = Head.Label("", TextStyle.Row, Palette.Signal).Rimmed().Shortened();
        // The season's name does not come from the offer, and Init skips Refresh for an offer
        // already shown, so a new season or language has to update the text by itself.
        Listen<BattlePassSeasonChangedSignal>(_ => ShowSeason());
        FollowLanguage(ShowSeason);
    }

    protected override void Refresh(Offer offer) => ShowSeason();

    void ShowSeason() => _Season.Value = _Pass.CurrentSeasonName;
}

/// <summary>A place in the shop for one offer, with the kind of card that it needs.</summary>
public sealed class OfferSlotContainer : Widget
{
    /// <summary>
    /// One card per type, kept for the life of the slot and hidden while another type is shown.
    /// </summary>
    readonly Dictionary<OfferType, BaseOfferShopItemWidget> _Cards = [];

    /// <summary>Null while the slot is empty.</summary>
    public BaseOfferShopItemWidget? Card { get; private set; }

    public void Setup(Offer? offer)
    {
        // Comes before the loop, since CardFor may add a card to the dictionary that the loop
        // walks through. Without an offer Card is null, which matches no entry, so all the cards
        // are hidden.
        Card = offer is null ? null : CardFor(offer.Type);
        foreach (var card in _Cards.Values)
            card.Shown(card == Card);
        this.Shown(offer is not null).ShareWidth(offer?.Type == OfferType.Big ? 1.9f : 1);
        // Card is null exactly when offer is, so the offer is present whenever Init runs.
        Card?.Init(offer!);
    }

    BaseOfferShopItemWidget CardFor(OfferType type)
    {
        if (_Cards.TryGetValue(type, out var card))
            return card;
        // Stores the new card and returns it in one step. Any type other than Big and Small gets
        // the pass card, so a new OfferType needs its own case here.
        return _Cards[type] = type switch
        {
            OfferType.Big => new OfferPackShopItemWidget(this),
            OfferType.Small => new OfferCurrencyShopItemWidget(this),
            _ => new OfferBattlePassItemWidget(this),
        };
    }
}
