using Quill.UI.Tabs;
using TamberLib.Tables;
using Zeph.Devices;
using Zeph.Shell;
using Zeph.Shell.Header;
using Zeph.UI.Timers;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Shop;

/// <summary>Currencies, the daily shop and offers.</summary>
public sealed class ShopUIState() : UIState(typeof(HeaderPanel), typeof(MenuSwitcherPanel), typeof(ShopPanel)), ICoveringUIState;

/// <summary>The shop: one long page of offers, the day's items and packs of money, with a tab for each section.</summary>
public sealed class ShopPanel : MenuPanel
{
    public const string OffersTab = "OfferShop", DailyTab = "DailyShop", HardTab = "HardShop", SoftTab = "SoftShop";
    public const string UpgradeTab = "UpgradeShop";

    const float Gap = 12, OfferHeight = 420, DailyHeight = 270, PackHeight = 300, HeadingHeight = 52, RingRoom = 8;

    [Dependency] readonly MenuShopService _MenuShopService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly OffersService _OffersService = null!;
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;
    [Dependency] readonly InputService _InputService = null!;

    readonly List<OfferSlotContainer> _OfferSlots = [];
    readonly List<RotatableShopItemWidget> _DailySlots = [];
    readonly List<PackRow> _PackRows = [];
    readonly Dictionary<string, Badge> _Badges = [];
    RectTransform _Offers = null!, _Daily = null!;
    Countdown _RotationTimer = null!;
    PriceWidget _RotatePrice = null!;
    string? _WantedTab;
    bool _IsStale = true;

    public VerticalScrollTabGroup ScrollTabGroup { get; private set; } = null!;

    public Button RotateButton { get; private set; } = null!;

    public IEnumerable<BaseOfferShopItemWidget> OfferCards => _OfferSlots.Where(slot => slot.Object.Active).Select(slot => slot.Card!);

    public IEnumerable<RotatableShopItemWidget> RotatableShopItems => _DailySlots.Where(slot => slot.Object.Active);

    public IEnumerable<CurrencyShopItemWidget> CurrencyCards => _PackRows.SelectMany(row => row.Cards);

    /// <summary>Has the cards updated before they are next seen.</summary>
    public void MarkStale() => _IsStale = true;

    /// <summary>Scrolls to the tab if the shop is open; otherwise the shop opens there next time.</summary>
    public void ShowTab(string tabId)
    {
        if (IsShown)
            ScrollTabGroup.SetSelectedTab(tabId, immediate: false);
        else
            _WantedTab = tabId;
    }

    protected override void Build(RectTransform body)
    {
        var page = body.Column(4).Stretch(BetweenBars with { Top = HeaderHeight - 14 });
        var tabPlace = page.Column();
        var scroll = page.Box("page").Grow().Scroll().Stretch(new Insets(-RingRoom, 0, -3 * RingRoom, 0));
        scroll.Viewport.Object.Get<Mask>()!.Softness = new Vector2(0, RingRoom);
        scroll.Viewport.SizeChanged += MarkStale;
        scroll.Content.AsColumn(16, new Insets(RingRoom, Gap, 3 * RingRoom, Gap));
        var group = new VerticalScrollTabGroup { ScrollRect = scroll, ViewportPivot = 0, TabOffset = -Gap, ScrollAnimationDamping = 9 };
        ScrollTabGroup = tabPlace.TabStrip(group, "Shop/Tab/", OffersTab, DailyTab, HardTab, SoftTab, UpgradeTab);
        foreach (var tab in group.Switches)
            _Badges[tab.Id] = tab.Badge(0);

        _Offers = group.Section(OffersTab, scroll.Content.Row(Gap, across: Align.Stretch).Sized(0, OfferHeight));
        BuildDaily(group.Section(DailyTab, scroll.Content.Column(8)));
        var gold = group.Section(HardTab, scroll.Content.Column(8));
        BuildPacks(gold, CurrencyConstants.HardCurrencyItemId, AnalyticsShopCategory.Gold);
        BuildPacks(group.Section(SoftTab, scroll.Content.Column(8)), CurrencyConstants.SoftCurrencyItemId, AnalyticsShopCategory.Banknotes);
        var upgrades = group.Section(UpgradeTab, scroll.Content.Column(8));
        BuildPacks(upgrades, CurrencyConstants.UpgradeCurrencyItemId, AnalyticsShopCategory.UpgradeTokens);
        BuildPacks(upgrades, CurrencyConstants.CurrencyUpgradeBoostItemId, AnalyticsShopCategory.UpgradeBoostTokens);
        Listen<CurrencyChangesSignal>(_ => MarkStale());
    }

    protected override void OnShown()
    {
        Refresh();
        string first = _Offers.Object.Active ? OffersTab : DailyTab;
        ScrollTabGroup.SetSelectedTab(_WantedTab ?? ScrollTabGroup.SelectedTabId ?? first, immediate: true);
        _WantedTab = null;
    }

    protected override void OnShownFrame()
    {
        if (_IsStale)
            Refresh();
    }

    protected override void ReadKeys() => ScrollTabGroup.Step(_InputService.Interface.Step);

    static RectTransform Heading(IElement section, string key)
    {
        var heading = section.Row(16).Sized(0, HeadingHeight);
        heading.Label("", TextStyle.WindowTitle).Says(key);
        return heading;
    }

    void BuildDaily(RectTransform section)
    {
        var heading = Heading(section, "Shop/Daily");
        _RotationTimer = new Countdown(heading).CatchingPointer().WithHint("Shop/Daily/Timer");
        heading.Spacer();
        RotateButton = heading.Button("", _MenuShopService.BuyRotation, icon: "reload", height: 46)
            .Says("Shop/Rotate").WithHint("Shop/Rotate/Hint");
        _RotatePrice = RotateButton.PriceLabel(18);
        _Daily = section.Row(Gap, across: Align.Stretch).Sized(0, DailyHeight);
    }

    void BuildPacks(RectTransform section, string currencyId, AnalyticsShopCategory category)
    {
        Heading(section, GetItemNameKey(currencyId)).Label("", TextStyle.Body, Palette.TextMid).Says("Shop/Use/" + currencyId);
        _PackRows.Add(new PackRow(currencyId, category, section.Row(Gap, across: Align.Stretch).Sized(0, PackHeight), []));
    }

    void Refresh()
    {
        _IsStale = false;
        InitOffers();
        InitDaily();
        InitCurrencies();
        var free = _ShopService.TabsOfFreePacks;
        foreach (var (tab, badge) in _Badges)
            badge.Count = free.Count(each => each == tab);
        ScrollTabGroup.RecalculateNormalizedPositions();
        if (ScrollTabGroup.SelectedTabId == OffersTab && !_Offers.Object.Active)
            ScrollTabGroup.SetSelectedTab(DailyTab, immediate: true);
    }

    void InitOffers()
    {
        var offers = _OffersService.CommonOffers;
        _Offers.Shown(offers.Count > 0);
        ScrollTabGroup[OffersTab].Shown(offers.Count > 0);
        _OfferSlots.ShowEach(offers, () => _Offers.Box("offer slot").Add(new OfferSlotContainer()), (slot, offer) => slot.Setup(offer));
    }

    void InitDaily()
    {
        _RotationTimer.CountDownTo(_RotatableShopService.NextRotation);
        var rotation = _RotatableShopService.PurchasedRotationShopId?.ShopDef;
        RotateButton.Shown(rotation is not null);
        if (rotation is not null)
            _RotatePrice.Setup(rotation.PriceItemId, rotation.PriceItemCount);

        _DailySlots.ShowEach(
            _ShopService.RotatableDescriptors, () => new RotatableShopItemWidget(_Daily).ShareWidth(),
            (card, slot) => card.Setup(slot.Descriptor, () => _MenuShopService.BuyDaily(slot.Descriptor)));
    }

    void InitCurrencies()
    {
        var packs = _ShopService.CurrencyShopDescriptors.ToLookup(pack => pack.MainItem.ItemId);
        foreach (var row in _PackRows)
        {
            row.Cards.ShowEach(
                packs[row.CurrencyId].ToList(), () => new CurrencyShopItemWidget(row.Place).ShareWidth(),
                (card, pack) => card.Setup(pack, () => _MenuShopService.BuyPack(pack, row.Category)));
        }
    }

    sealed record PackRow(string CurrencyId, AnalyticsShopCategory Category, RectTransform Place, List<CurrencyShopItemWidget> Cards);
}
