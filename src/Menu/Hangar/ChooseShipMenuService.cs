using System.Diagnostics.CodeAnalysis;
using Zeph.Cards;
using Zeph.Hangar.Widgets;
using Zeph.Profile.Inventory;
using Zeph.Shell;

namespace Zeph.Hangar;

/// <summary>The fleet screen: the player's ships, one of them on show, and the choice of the one that sails.</summary>
public sealed class ChooseShipMenuService : MenuScreenService<ShipChooseUIState>
{
    [Dependency] readonly ShipChoosePanel _Panel = null!;
    [Dependency] readonly ShipInfoPanel _ShipInfoPanel = null!;
    [Dependency] readonly ItemInfoPanel _ItemInfoPanel = null!;
    [Dependency] readonly ItemCardViewService _ItemCardService = null!;
    [Dependency] readonly ShipManageService _ShipManageService = null!;
    [Dependency] readonly ShipShopMenuService _Shipyard = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    public string? SelectedShipId { get; private set; }

    HangarAnalytics Analytics => field ??= new HangarAnalytics();

    public override void Load()
    {
        base.Load();
        SelectedShipId = _ShipService.CurrentShipId;
        Listen<SelectOwnedShipSignal>(selection => Follow(selection.ItemId));
        Listen<SelectShopShipSignal>(selection => Follow(_InventoryService.GetFirstOrDefaultItemId(selection.ItemTypeId)));
        Listen<ChooseOwnedShipSignal>(choice => ChooseOwnedShip(choice.ItemId, choice.AddToHistory));
        Listen<ChangeShipItemSignal>(_ => RefreshAll());
        Listen<EquipShipSignal>(_ => RefreshAll());
        Listen<ChangeSlotSignal>(_ => RefreshAll());
        Listen<UpgradeItemSignal>(_ => RefreshAll());
        Listen<ChangeCanShowEventSignal>(_ => RefreshAll());
        Listen<RefreshEventSignal>(_ => RefreshAll());
    }

    /// <summary>Nothing happens for a ship that the player does not own.</summary>
    public void SelectShipId(string shipId, bool addToHistory, bool showCamera)
    {
        if (!_ShipService.GetShips().Contains(shipId))
            return;
        if (shipId != SelectedShipId)
            _SignalBus.FireSignal(new SelectShipSound());
        _SignalBus.FireSignal(new SelectOwnedShipSignal(shipId, addToHistory, showCamera));
    }

    public void ChooseOwnedShip(string shipId, bool addToHistory)
    {
        SelectShipId(shipId, addToHistory, showCamera: true);
        _Panel.ScrollTo(SelectedShipId, atOnce: false);
    }

    public void SelectAndEquipShipID(string shipId)
    {
        SelectShipId(shipId, addToHistory: true, showCamera: true);
        EquipShip(byChooseMenu: false);
    }

    /// <summary>Makes the selected ship the one that sails.</summary>
    public void EquipShip(bool byChooseMenu)
    {
        if (SelectedShipId is not { } shipId)
            return;
        if (_ShipService.IsEquipped(shipId))
        {
            _SignalBus.FireSignal(new ShipAlreadyEquippedSignal());
        }
        else if (_ShipService.EquipShip(shipId))
        {
            Analytics.ReportShip(InventoryActionType.Equip, shipId);
            _SignalBus.FireSignal(new ShipEquippedSignal(byChooseMenu));
        }
    }

    public bool TryGetShipCardView(string? itemId, [NotNullWhen(true)] out ItemCardView? card)
    {
        card = _Panel.CardOf(itemId);
        return card is not null;
    }

    public void GoToShipShop() => _Shipyard.OpenAtNextShip();

    protected override void ConnectControls()
    {
        _Panel.EquipButton.Button.Clicked += () => EquipShip(byChooseMenu: true);
        _Panel.UpgradeButton.Clicked += () => ManageShip(slotId: null);
        _Panel.ShopButton.Clicked += GoToShipShop;
        _Panel.AddShip.Setup(GoToShipShop);
        _Panel.Stepped += places => ChooseOwnedShip(_Panel.ShipIds.Around(SelectedShipId!, places), addToHistory: true);
    }

    protected override void OnEnter()
    {
        _ShipInfoPanel.PlaceAboveShips();
        RefreshCards();
        if (SelectedShipId is { } shipId)
            SelectShipId(shipId, addToHistory: true, showCamera: true);
        _Panel.ScrollTo(SelectedShipId, atOnce: true);
    }

    void Follow(string? shipId)
    {
        SelectedShipId = shipId ?? SelectedShipId;
        RefreshWidgets();
    }

    void ManageShip(string? slotId)
    {
        if (!IsActive || SelectedShipId is not { } shipId)
            return;
        _ShipManageService.SetShipItem(shipId, slotId);
        _UIPanelService.SwitchToState<ShipManageUIState>(needSaveHistory: true);
    }

    void RefreshAll()
    {
        RefreshCards();
        RefreshWidgets();
    }

    void RefreshCards()
    {
        if (!IsActive)
            return;

        var ships = _ShipService.GetShipIds();
        _Panel.ShowShips(ships, FillCard);
        _Panel.ShowBerths(ships.Count, _Shipyard.HasNextShip);
    }

    void FillCard(ItemCardView card, string shipId) =>
        _ItemCardService.Refresh(shipId, showOwned: false, card, strategyType: ShowStrategyType.HolidayBonus)
            .ClickCallback = () => OnCardClick(shipId);

    void OnCardClick(string shipId)
    {
        if (!IsActive)
            return;
        Analytics.ReportShip(InventoryActionType.View, shipId);
        ChooseOwnedShip(shipId, addToHistory: true);
    }

    void RefreshWidgets()
    {
        if (!IsActive || SelectedShipId is not { } shipId)
            return;

        _Panel.Title.ShowOwned(shipId);
        _ShipInfoPanel.ShipEquipmentsWidget.Setup(
            _InventoryService.GetTemplateId(shipId), tryShowItem: true, slot => ManageShip(slot.SlotId));

        var info = _ItemInfoPanel.ItemInfoWidget;
        info.ShowConfig.ShowItemBonus = true;
        info.ShowConfig.ShowHeader = false;
        info.SetupByItemId(shipId);

        _Panel.EquipButton.RefreshStatus(!_ShipService.IsEquipped(shipId));
        _Panel.MarkShip(shipId);
    }
}
