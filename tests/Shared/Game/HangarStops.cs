using Quill.Composition;
using Quill.UI.Windows;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Upgrades;
using Zeph.Hangar;
using Zeph.Profile.Inventory;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Tests.Port;

/// <summary>The screens around a ship, in the states that take several clicks to reach.</summary>
static class HangarStops
{
    const string Frigate = "pawn_ship_frigate_perrenax";

    public static IEnumerable<PortStop> All =>
    [
        new("Gun compared", () => TryNextItem(EquipmentSlotType.Turret)),
        new("Camouflage tried", () => TryNextItem(EquipmentSlotType.Camouflage)),
        new("Escort tried", () => TryNextItem(EquipmentSlotType.Satellite)),
        new("Helicopter slot", () => Manage(EquipmentSlotType.Helicopter)),
        new("Merge of two helicopters", Merge),
        new(nameof(ItemInfoWindow), () => Get<IWindowsService>()
            .ScheduleWindowOpening(typeof(ItemInfoWindow), WindowsParameters.Default, new ItemInfoWindow.SetupData(Frigate))),
    ];

    static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();

    /// <summary>A player who lacks the frigate manages their own ship, and her first slot if she has none of the kind.</summary>
    /// <returns>The item in the slot.</returns>
    static string? Manage(EquipmentSlotType kind)
    {
        string ship = Get<InventoryService>().GetFirstOrDefaultItemId(Frigate) ?? Get<ShipService>().CurrentShipId!;
        var slots = Get<ShipSlotsEquipmentService>().GetPawnStateByItemId(ship);
        var (slot, itemId) = slots.FirstOrDefault(entry => entry.Slot.SlotType == kind, slots[0]);
        Get<ShipManageService>().SetShipItem(ship, slot.Id);
        Get<UIPanelService>().SwitchToState<ShipManageUIState>(needSaveHistory: true);
        return itemId;
    }

    static void TryNextItem(EquipmentSlotType kind)
    {
        Manage(kind);
        Get<UIPanelService>().SwitchToState<ChangeSlotUIState>(needSaveHistory: true);
        var panel = Get<ChangeSlotPanel>();
        panel.InventoryItems.Views.Concat(panel.RecommendedItems.Views).LastOrDefault(view => !view.Selected)?.Card.Button!.Click();
    }

    static void Merge()
    {
        if (Manage(EquipmentSlotType.Helicopter) is not { } unit || !Get<ItemMergeModule>().IsMergableItemByItemId(unit))
            return;
        Get<MergeService>().OpenMergePanel(unit);
        Get<MergePanel>().Candidates.Views.FirstOrDefault()?.Card.Button!.Click();
    }
}
