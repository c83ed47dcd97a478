using Quill.UI.Windows;
using TamberLib.Fleet.Upgrades;
using Zeph.Cards;
using Zeph.Hangar.Upgrades;
using Zeph.Hangar.Widgets;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.UI.Windows;

namespace Zeph.Hangar;

/// <summary>The screen of one owned ship. It keeps its ship and slot while the player replaces, upgrades or merges what is in it.</summary>
public sealed class ShipManageService : MenuScreenService<ShipManageUIState>
{
    [Dependency] readonly ShipManagePanel _Panel = null!;
    [Dependency] readonly ShipInfoPanel _ShipInfoPanel = null!;
    [Dependency] readonly UpgradeItemsService _UpgradeItemsService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly IWindowsService _WindowsService = null!;
    [Dependency] readonly MergeService _MergeService = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    string _ShipId = "";

    /// <summary>The ship's item id while she herself is selected.</summary>
    public string SelectedSlotId { get; private set; } = "";

    bool IsShipSelected => SelectedSlotId == _ShipId;

    /// <summary>Null for an empty slot.</summary>
    string? CurrentItemId => IsShipSelected ? _ShipId : _ShipSlotsEquipmentService.GetEquippedItemId(SelectedSlotId);

    public override void Load()
    {
        base.Load();
        SetShipItem(_ShipService.CurrentShipId ?? "", slotId: null);
    }

    /// <param name="slotId">Null selects the ship herself.</param>
    public void SetShipItem(string shipItemId, string? slotId)
    {
        _ShipId = shipItemId;
        SelectSlot(string.IsNullOrEmpty(slotId) ? shipItemId : slotId);
    }

    /// <summary>The hangar is notified as soon as the screen is shown.</summary>
    public void SelectSlot(string slotId)
    {
        SelectedSlotId = slotId;
        if (!IsActive)
            return;
        RefreshWidgets();
        _SignalBus.FireSignal(new SlotSelectedSignal(_ShipId, CurrentItemId ?? "", slotId));
    }

    public void EquipShip()
    {
        if (!_ShipService.EquipShip(_ShipId))
            return;
        _SignalBus.FireSignal(new PlaySoundSignal("SelectShip"));
        new HangarAnalytics().ReportShip(InventoryActionType.Equip, _ShipId);
        RefreshWidgets();
    }

    protected override void ConnectControls()
    {
        _Panel.FleetButton.Clicked += () => _UIPanelService.SwitchToState<ShipChooseUIState>(needSaveHistory: true);
        _Panel.ShipView.ClickCallback = () => SelectSlot(_ShipId);
        _Panel.ShipEquipButton.Clicked += EquipShip;
        _Panel.ReplaceButton.Clicked += ShowSlotInventory;
        _Panel.SmallReplaceButton.Clicked += ShowSlotInventory;
        _Panel.ItemInfoWidget.MergeRequested += _MergeService.OpenMergePanel;
        _Panel.Stepped += Step;
    }

    protected override void OnEnter()
    {
        _ShipInfoPanel.PlaceAtFoot();
        SelectSlot(SelectedSlotId);
    }

    void Step(int places)
    {
        List<string> stops = [_ShipId, .. _ShipInfoPanel.ShipEquipmentsWidget.SlotViews.Select(view => view.Data.SlotId)];
        SelectSlot(stops.Around(SelectedSlotId, places));
    }

    void ShowSlotInventory()
    {
        _SignalBus.FireSignal(new PlaySoundSignal("Click03"));
        _UIPanelService.SwitchToState<ChangeSlotUIState>(needSaveHistory: true);
    }

    void Upgrade(string statId)
    {
        if (CurrentItemId is not { } itemId)
            return;
        _Panel.ItemInfoWidget.StopBlinking();
        _WindowsService.ScheduleWindowOpening<UpgradeItemWindow, UpgradeItemWindow.WindowResult, UpgradeItemWindow.SetupData>(
            WindowsParameters.Default, new(itemId, statId, _ShipId), _ => RefreshWidgets());
    }

    void RefreshWidgets()
    {
        if (!IsActive)
            return;

        _Panel.Title.ShowOwned(_ShipId);
        _ItemCardService.Refresh(
            _ShipId, showOwned: false, _Panel.ShipView, IsShipSelected, showEquipped: false, ShowStrategyType.UpgradeItem);
        var slots = _ShipInfoPanel.ShipEquipmentsWidget;
        slots.Setup(_InventoryService.GetTemplateId(_ShipId), tryShowItem: true, slot => SelectSlot(slot.SlotId));
        slots.RefreshSelect(SelectedSlotId);

        // Her name, class and rank stand beside her card.
        _Panel.ItemInfoWidget.ShowConfig.ShowHeader = !IsShipSelected;
        if (CurrentItemId is { } itemId)
            _Panel.ItemInfoWidget.SetupByItemId(itemId, Upgrade);
        else
            _Panel.ItemInfoWidget.SetupBySlotType(_ShipSlotsEquipmentService.GetEquipmentSlotType(SelectedSlotId));
        RefreshButtons();
    }

    void RefreshButtons()
    {
        bool sails = _ShipService.IsEquipped(_ShipId);
        _Panel.ShipEquipButton.Shown(IsShipSelected && !sails);
        _Panel.ShipEquippedMark.Shown(IsShipSelected && sails);

        bool canReplace = !IsShipSelected && _ShipSlotsEquipmentService.CanReplaceSlot(SelectedSlotId);
        bool canImprove = CurrentItemId is { } itemId && IsImprovableUnit(itemId);
        _Panel.ReplaceButton.Shown(canReplace && !canImprove).Says(CurrentItemId is null ? "Hangar/Choose" : "Hangar/Replace");
        _Panel.SmallReplaceButton.Shown(canReplace && canImprove);
        _Panel.LockedMark.Shown(!IsShipSelected && !canReplace);
    }

    bool IsImprovableUnit(string itemId) =>
        _ItemMergeModule.IsMergableItemByItemId(itemId)
        && (_ItemMergeModule.HasNextMergeTier(_InventoryService.GetTemplateId(itemId))
            || _UpgradeItemsService.UpgradeAvailable(itemId, ItemMergeModule.LevelStatId) != UpgradeResult.MaxUpgrades);
}
