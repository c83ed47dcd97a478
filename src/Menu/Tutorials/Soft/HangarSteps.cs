using TamberLib.Fleet.Equipment;
using Zeph.Hangar;
using Zeph.Hangar.Upgrades;
using Zeph.Hangar.Widgets;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;

namespace Zeph.Tutorials.Soft;

/// <param name="shipId">The owned ship to choose.</param>
public sealed class ChooseAvailableShip(Func<string?> shipId) : SimpleSoftTutorialHintStep<ShipChooseUIState>
{
    [Dependency] readonly ChooseShipMenuService _Fleet = null!;

    protected override IElement? Control =>
        _Fleet.SelectedShipId != shipId() && _Fleet.TryGetShipCardView(shipId(), out var card) ? card : null;
}

public sealed class ClickEquipShipSoftTutorialStep : SimpleSoftTutorialHintStep<ShipChooseUIState>
{
    [Dependency] readonly ShipChoosePanel _Panel = null!;

    protected override IElement Control => _Panel.EquipButton.Button;
}

/// <summary>Points at the first wanted slot of the displayed ship.</summary>
public sealed class SelectShipSlotSoftTutorialStep(Func<EquipmentSlotItemWidget, bool> isWanted)
    : SimpleSoftTutorialHintStep<ShipChooseUIState>
{
    [Dependency] readonly ShipInfoPanel _ShipInfoPanel = null!;

    protected override IElement? Control => _ShipInfoPanel.ShipEquipmentsWidget.SlotViews.FirstOrDefault(isWanted)?.Card;
}

/// <summary>Points at a wanted slot on a ship's own screen, unless one is selected, or back to the fleet if she has none.</summary>
public sealed class SelectOwnSlotSoftTutorialStep(Func<EquipmentSlotItemWidget, bool> isWanted)
    : SimpleSoftTutorialHintStep<ShipManageUIState>
{
    [Dependency] readonly ShipManageService _ShipManageService = null!;
    [Dependency] readonly ShipManagePanel _Panel = null!;
    [Dependency] readonly ShipInfoPanel _ShipInfoPanel = null!;

    protected override IElement? Control
    {
        get
        {
            var wanted = _ShipInfoPanel.ShipEquipmentsWidget.SlotViews.Where(isWanted).ToList();
            if (wanted.Exists(slot => slot.Data.SlotId == _ShipManageService.SelectedSlotId))
                return null;
            return wanted is [var first, ..] ? first.Card : _Panel.FleetButton;
        }
    }
}

public sealed class ClickReplaceSlotSoftTutorialStep(EquipmentSlotType slotType) : SimpleSoftTutorialHintStep<ShipManageUIState>
{
    [Dependency] readonly ShipManagePanel _Panel = null!;
    [Dependency] readonly ShipManageService _ShipManageService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;

    protected override IElement? Control =>
        _ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict.GetValueOrDefault(_ShipManageService.SelectedSlotId)?.SlotType == slotType
            ? ReplaceButton
            : null;

    Button ReplaceButton => _Panel.ReplaceButton.Object.Active ? _Panel.ReplaceButton : _Panel.SmallReplaceButton;
}

/// <param name="itemId">The owned item to choose.</param>
public sealed class SelectInventoryItemSoftTutorial(Func<string?> itemId) : SimpleSoftTutorialHintStep<ChangeSlotUIState>
{
    [Dependency] readonly ChangeSlotMenuService _ChangeSlotMenuService = null!;

    protected override IElement? Control
    {
        get
        {
            if (itemId() is not { } id || _ChangeSlotMenuService.NewItemIdData.Id == id)
                return null;
            return _ChangeSlotMenuService.TryGetInventoryItemWidget(id, out var card) ? card : null;
        }
    }
}

/// <param name="itemId">The owned item to fit.</param>
public sealed class EquipInventoryItemSoftTutorial(Func<string?> itemId) : SimpleSoftTutorialHintStep<ChangeSlotUIState>
{
    [Dependency] readonly ChangeSlotMenuService _ChangeSlotMenuService = null!;
    [Dependency] readonly ChangeSlotPanel _Panel = null!;

    protected override IElement? Control => _ChangeSlotMenuService.NewItemIdData.Id == itemId() ? _Panel.ConfirmButton : null;
}

public sealed class ClickStatForUpgradeSoftTutorial(string modelId) : SimpleSoftTutorialHintStep<ShipManageUIState>
{
    [Dependency] readonly ShipManagePanel _Panel = null!;

    protected override IElement? Control => _Panel.ItemInfoWidget.ModelId == modelId
        ? _Panel.ItemInfoWidget.GetStatUpgradeView(WeaponStatId.ProjectileDamage)?.UpgradeButton
        : null;
}

public sealed class ConfirmUpgradeWindowSoftTutorial(string modelId) : BaseSoftTutorialStep
{
    [Dependency] readonly InventoryService _InventoryService = null!;

    public override IElement? Target =>
        UIWindowsService.GetActiveWindow() is UpgradeItemWindow { StatId: WeaponStatId.ProjectileDamage } window
        && _InventoryService.GetTemplateId(window.ItemId) == modelId
            ? window.UpgradeButton
            : null;
}
