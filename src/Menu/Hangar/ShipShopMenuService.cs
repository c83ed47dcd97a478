using System.Diagnostics.CodeAnalysis;
using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Hangar.Widgets;
using Zeph.Items;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shop;

namespace Zeph.Hangar;

/// <summary>The shipyard: every ship of the game at anchor in the bay, to look at, to try and to buy.</summary>
public sealed class ShipShopMenuService : MenuScreenService<ShipsUIState>
{
    [Dependency] readonly ShipShopPanel _Panel = null!;
    [Dependency] readonly ShipInfoPanel _ShipInfoPanel = null!;
    [Dependency] readonly ItemInfoPanel _ItemInfoPanel = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly MenuTestDriveService _MenuTestDriveService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly RankService _RankService = null!;

    public string CurrentlySelectedShipModel { get; private set; } = "";

    /// <summary>Whether there is a ship that the player does not have.</summary>
    public bool HasNextShip => ListShips().Exists(model => !_ShipService.TryGetShipId(model, out _));

    HangarAnalytics Analytics => field ??= new HangarAnalytics();

    public override void Load()
    {
        base.Load();
        CurrentlySelectedShipModel = ShipRoster.OrFirst(_ShipService.CurrentShipTemplateId).Id;
        Listen<SelectOwnedShipSignal>(selection => CurrentlySelectedShipModel = _InventoryService.GetTemplateId(selection.ItemId));
        Listen<SelectShopShipSignal>(selection => CurrentlySelectedShipModel = selection.ItemTypeId);
        Listen<ChooseShopShipSignal>(choice => ChooseShip(choice.ItemTypeId, choice.AddToHistory, choice.ForceShow));
        Listen<ChangeShipItemSignal>(_ => RefreshShips());
        Listen<ChangeSlotSignal>(_ => RefreshShips());
        Listen<EquipShipSignal>(_ => RefreshShips());
        Listen<CurrencyChangesSignal>(_ => RefreshButtons());
        Listen<ItemBoughtSignal>(OnItemBought);
    }

    /// <summary>
    /// Opens the shipyard at the next ship in the row after the player's own that they do not have and may buy, or else at the next that they
    /// will be able to buy. It leads back to weaker ships only when they have all others.
    /// </summary>
    public void OpenAtNextShip()
    {
        var ships = ListShips();
        var lacking = ships.FindAll(model => !_ShipService.TryGetShipId(model, out _));
        var following = ships.Skip(ships.IndexOf(CurrentlySelectedShipModel) + 1).Intersect(lacking)
            .Where(model => !_ShopService.StillGives(model)).ToList();
        CurrentlySelectedShipModel = following.Find(_ShopService.IsWorthBuying)
            ?? following.FirstOrDefault() ?? lacking.LastOrDefault(CurrentlySelectedShipModel);
        _UIPanelService.SwitchToState<ShipsUIState>(needSaveHistory: true);
    }

    /// <param name="forceShow">The camera cuts to the ship.</param>
    public void ChooseShip(string modelId, bool addToHistory, bool forceShow)
    {
        if (forceShow)
            _SignalBus.FireSignal(new NextBlendForceCutSignal());
        SelectShipModel(modelId, addToHistory);
        ScrollShipList(modelId, immediate: true);
    }

    public void SelectShipModel(string modelId, bool addToHistory)
    {
        _SignalBus.FireSignal(new SelectShopShipSignal(modelId, addToHistory));
        _SignalBus.FireSignal(new SelectShipSound());
        RefreshWidgets();
    }

    public void ScrollShipList(string modelId, bool immediate) => _Panel.ScrollTo(modelId, immediate);

    public void RefreshShips()
    {
        RefreshCards();
        RefreshWidgets();
    }

    public bool TryGetShipCardView(string modelId, [NotNullWhen(true)] out ItemCardView? card)
    {
        card = _Panel.CardOf(modelId);
        return card is not null;
    }

    protected override void ConnectControls()
    {
        _Panel.Buy.Clicked += Buy;
        _Panel.TestDriveButton.Clicked += () => _MenuTestDriveService.StartTestDrive(CurrentlySelectedShipModel);
        _Panel.FleetButton.Clicked += GoToFleet;
        _Panel.Stepped += places => OnCardClick(_Panel.ShipIds.Around(CurrentlySelectedShipModel, places));
    }

    protected override void OnEnter()
    {
        _ShipInfoPanel.PlaceAboveShips();
        RefreshCards();
        ChooseShip(CurrentlySelectedShipModel, addToHistory: true, forceShow: false);
    }

    void GoToFleet() => _UIPanelService.SwitchToState<ShipChooseUIState>(needSaveHistory: true);

    void OnItemBought(ItemBoughtSignal purchase)
    {
        // After a purchase in another shop, the player stays where they are.
        if (IsActive && purchase.ShopItemId == CurrentlySelectedShipModel)
            GoToFleet();
    }

    void OnCardClick(string modelId)
    {
        if (!IsActive)
            return;
        SelectShipModel(modelId, addToHistory: true);
        ScrollShipList(modelId, immediate: false);
        Analytics.ReportTap(AnalyticsShopCategory.Ship, modelId);
    }

    void Buy()
    {
        string modelId = CurrentlySelectedShipModel;
        _Panel.Buy.Offer(modelId, () => Analytics.ReportPurchase(AnalyticsShopCategory.Ship, CurrencyCategory.Ship, modelId));
    }

    List<string> ListShips() =>
    [
        .. from def in _InventoryService.InventoryDefsDict.Values
           where def.Enabled && ShipService.CheckCompatability(def)
           orderby _RankService.GetRank(def.Id, tryFromItem: false), _InventoryService.ZephInventoryDefsDict[def.Id].Rarity
           select def.Id,
    ];

    void RefreshCards()
    {
        if (IsActive)
            _Panel.ShowShips(ListShips(), FillCard);
    }

    void FillCard(ItemCardView card, string modelId) =>
        _ItemCardService.Refresh(modelId, card, owned: _ShipService.TryGetShipId(modelId, out _), strategyType: ShowStrategyType.Shop)
            .ClickCallback = () => OnCardClick(modelId);

    void RefreshWidgets()
    {
        if (!IsActive)
            return;

        string modelId = CurrentlySelectedShipModel;
        _Panel.Title.Show(modelId);
        _ShipInfoPanel.ShipEquipmentsWidget.Setup(modelId, tryShowItem: false, ShowSlotInfo);
        Info(withHeader: false).SetupByModel(modelId);
        RefreshButtons();
        _Panel.MarkShip(modelId);
    }

    void RefreshButtons()
    {
        if (!IsActive)
            return;

        bool owned = _ShipService.TryGetShipId(CurrentlySelectedShipModel, out _);
        _Panel.PurchasedMark.Shown(owned);
        _Panel.Buy.Shown(!owned).Setup(CurrentlySelectedShipModel);
    }

    void ShowSlotInfo(SlotViewData slot)
    {
        _SignalBus.FireSignal(new ShowSlotInfoSignal());
        if (slot.ItemModelId is { } modelId)
            Info(withHeader: true).SetupByModel(modelId);
        else
            Info(withHeader: true).SetupBySlotType(_ShipSlotsEquipmentService.GetEquipmentSlotType(slot.SlotId));
    }

    /// <param name="withHeader">False for the ship herself, whose name is already shown over the harbour.</param>
    ItemInfoWidget Info(bool withHeader)
    {
        var info = _ItemInfoPanel.ItemInfoWidget;
        info.ShowConfig.ShowItemBonus = false;
        info.ShowConfig.ShowHeader = withHeader;
        return info;
    }
}
