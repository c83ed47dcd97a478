using TamberLib;
using TamberLib.Fleet.Equipment;
using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shell.Header;
using static Zeph.Localization.Constants;

namespace Zeph.Shop;

/// <summary>The armoury: weapons, aircraft and camouflages for sale.</summary>
public sealed class ItemShopUIState() : UIState(typeof(ItemShopPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel)), ICoveringUIState;

/// <summary>The armoury's screen: the equipment in groups on the left, the chosen piece and its price on the right.</summary>
public sealed class ItemShopPanel : MenuPanel
{
    const float InfoWidth = 560, Gap = 12, CardWidth = 195, CardHeight = 176, PriceHeight = 32, NoteHeight = 20;

    [Dependency] readonly ItemShopService _ItemShopService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    readonly Dictionary<string, ItemCardView> _CardViews = [];
    readonly Dictionary<string, PriceWidget> _Prices = [];
    readonly Dictionary<string, CarriersNote> _Carriers = [];
    readonly List<ItemsGroupWidget> _Groups = [];
    ScrollView _List = null!;
    FlowLayout _Flow = null!;
    ItemInfoWidget _Info = null!;
    PriceButton _Buy = null!;
    Button _Locked = null!;
    Text _Owned = null!;
    bool _IsStale;

    public Dropdown Filter { get; private set; } = null!;

    /// <summary>For a piece that is not available yet, the button that says why.</summary>
    public Button BuyItemButton => _Locked.Object.Active ? _Locked : _Buy.Button;

    public CarriersNote SelectedCarriers { get; private set; } = null!;

    public IReadOnlyDictionary<string, ItemCardView> CardViews => _CardViews;

    public void Reveal(string modelId, bool immediate)
    {
        if (_CardViews.GetValueOrDefault(modelId) is { IsRunning: true } card)
            _List.RevealSoon((RectTransform)card.Object.Parent!.Transform, immediate);
    }

    protected override void Build(RectTransform body)
    {
        var page = body.Row(24, across: Align.Stretch).Stretch(BetweenBars);
        var left = page.Column(8).ShareWidth();
        var filterRow = left.Row(12, new Insets(8, 0));
        filterRow.Icon("filter", 22, Palette.TextMid);
        filterRow.Label("", TextStyle.Row, Palette.TextMid).Says(MenuStringKeys.EquipmentItemFilter);
        Filter = filterRow.Dropdown(FilterOptions(), changed: OnFilterChosen).Sized(340, 46);
        _List = left.Scroll().Grow();
        _Flow = _List.Content.Add(new FlowLayout { Spacing = new Vector2(Gap, 16), Padding = new Insets(8, 8, 16, 8) });
        foreach (var (slotType, models) in _ItemShopService.Groups)
            BuildGroup(slotType, models);

        var side = page.Panel().Sized(InfoWidth, 0).AsColumn(12, 24).Shown(_ItemShopService.Groups.Count > 0);
        _Info = side.ItemInfo(ItemInfoWidgetShowConfig.SlotChange).Grow();
        _Owned = side.Label("", color: Palette.TextMid).Aligned(TextAlign.Center);
        SelectedCarriers = new CarriersNote(side, TextStyle.Row, maxNames: 3);
        _Buy = side.PriceButton(_ItemShopService.BuyItemCall, height: 64, primary: true);
        _Locked = side.Button("", _ItemShopService.BuyItemCall, icon: "lock", height: 64).Named("locked");

        Listen<InventoryItemChangeSignal>(_ => _IsStale = true);
        Listen<ChangeLevelExpInfoSignal>(_ => _IsStale = true);
        _ItemShopService.Changed += Refresh;
        FollowLanguage(UpdateLocale);
        UntilDisconnected(() =>
        {
            _ItemShopService.Changed -= Refresh;
            _ItemCardViewService.PushAll([.. _CardViews.Values]);
            _CardViews.Clear();
        });
    }

    protected override void OnShown()
    {
        foreach (var (place, (slotType, _)) in _ItemShopService.GroupsForShip.Index())
            _Groups.Find(group => group.Object.Name == slotType.ToString())!.Object.SiblingIndex = place;
        Refresh();
        RevealSelected();
    }

    protected override void OnShownFrame()
    {
        if (_IsStale)
            Refresh();
    }

    static string TitleKey(EquipmentSlotType slotType) => SharedStringKeys.GetLabelSubtypeKey(slotType.ToString());

    List<string> FilterOptions()
    {
        var titles = _ItemShopService.Groups.Select(group => TitleKey(group.SlotType));
        return [.. titles.Prepend(MenuStringKeys.EquipmentItemNoFilter).Select(_Localization.Get)];
    }

    void OnFilterChosen(int option)
    {
        _ItemShopService.SetFilter(option == 0 ? null : _ItemShopService.Groups[option - 1].SlotType);
        RevealSelected();
    }

    /// <summary>Without its filter the list is longer, and the button must not buy something that is out of sight.</summary>
    void RevealSelected() => Reveal(_ItemShopService.SelectedItemModel, immediate: true);

    void BuildGroup(EquipmentSlotType slotType, List<string> models)
    {
        var group = new ItemsGroupWidget(_Flow, new Vector2(CardWidth, CardHeight + PriceHeight + NoteHeight), Gap);
        group.Named(slotType.ToString()).Setup(TitleKey(slotType), GameIcons.Of(slotType));
        foreach (string model in models)
        {
            var cell = group.ItemsRoot.Column(across: Align.Center);
            _CardViews[model] = _ItemCardViewService.Pop(model, cell).Sized(CardWidth, CardHeight);
            _CardViews[model].ClickCallback = () => _ItemShopService.SelectItemModel(model);
            _Prices[model] = cell.PriceLabel(16).Sized(0, PriceHeight);
            _Carriers[model] = new CarriersNote(cell, TextStyle.SmallLabel, maxNames: 1).Sized(0, NoteHeight);
        }

        _Groups.Add(group);
    }

    void UpdateLocale()
    {
        Filter.Options = FilterOptions();
        _IsStale = true;
    }

    void Refresh()
    {
        _IsStale = false;
        int option = 0;
        foreach (var (index, group) in _ItemShopService.Groups.Index())
        {
            _Groups[index].Shown(_ItemShopService.Filter is null || _ItemShopService.Filter == group.SlotType);
            if (_ItemShopService.Filter == group.SlotType)
                option = index + 1;
        }

        Filter.SetWithoutEvent(option);
        foreach (var (model, card) in _CardViews)
            RefreshCard(model, card);
        if (_ItemShopService.SelectedItemModel.Length > 0)
            ShowSelected(_ItemShopService.SelectedItemModel);
    }

    void RefreshCard(string model, ItemCardView card)
    {
        bool available = _ShopService.CheckAvailability(model, out _);
        bool owned = _InventoryService.GetInventoryItemCount(model) > 0;
        _ItemCardViewService.Refresh(model, card, owned, selected: model == _ItemShopService.SelectedItemModel);

        // A ship comes with weapons that are not sold at the player's level yet.
        card.Mark = available || owned ? CardMark.None : CardMark.Locked;
        _Prices[model].Setup(_ShopService.GetDescriptor(model).PriceDescriptor);
        _Prices[model].Ink = available && _ShopService.EnoughCurrency(model) ? Palette.TextHi : Palette.TextLow;
        _Carriers[model].Setup(model);
    }

    void ShowSelected(string model)
    {
        bool available = _ShopService.CheckAvailability(model, out string reason);
        long owned = _InventoryService.GetInventoryItemCount(model);
        _Info.SetupByModel(model, byChangeSlot: true);
        _Owned.Shown(owned > 0).Says("Shop/Owned", owned);
        SelectedCarriers.Setup(model);
        _Buy.Shown(available).Setup(_ShopService.GetDescriptor(model).PriceDescriptor, _ShopService.EnoughCurrency(model));
        _Locked.Shown(!available).Caption!.Value = reason;
    }
}
