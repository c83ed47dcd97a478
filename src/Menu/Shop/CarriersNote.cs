using TamberLib;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Upgrades;
using Zeph.Profile.Inventory;
using static Zeph.Localization.Constants;

namespace Zeph.Shop;

/// <summary>The line that tells a buyer which of their ships could use a piece of equipment, or why none can.</summary>
public sealed class CarriersNote : ScreenWidget
{
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    readonly int _MaxNames;

    /// <param name="maxNames">The ships beyond these are only counted.</param>
    public CarriersNote(IElement parent, TextStyle style, int maxNames)
    {
        Text = parent.Label("", style).Aligned(TextAlign.Center);
        Text.Add(this);
        _MaxNames = maxNames;
        Connect();
    }

    public Text Text { get; }

    /// <summary>Hides itself for all but equipment that only some ships can carry.</summary>
    public void Setup(string templateId)
    {
        bool isChoosy = _ShipSlotsEquipmentService.EquipmentItemDefs.GetValueOrDefault(templateId)
            is { EquipmentSlotType: not EquipmentSlotType.Camouflage };
        if (!this.Shown(isChoosy).Object.Active)
            return;

        var carriers = _ShipSlotsEquipmentService.OwnCarriersOf(templateId);
        bool hasSpare = _InventoryService.GetItemIds(templateId).Any(item => !_ShipSlotsEquipmentService.IsEquipped(item));
        var users = hasSpare ? [] : carriers.FindAll(ship => !_ShipSlotsEquipmentService.TemplatesAboard(ship).Contains(templateId));
        bool completesMerge = CompletesMerge(templateId);
        Text.Color = users.Count > 0 || completesMerge ? Palette.TextMid : Palette.Warn;
        if (users.Count > 0)
            Text.Says("Shop/Carriers", Names(users));
        else if (completesMerge)
            Text.Says("Shop/Carriers/Merge");
        else if (carriers.Count == 0)
            Text.Says("Shop/Carriers/None");
        else if (hasSpare)
            Text.Says("Shop/Carriers/Spare");
        else
            Text.Says("Shop/Carriers/Aboard", Names(carriers));
    }

    /// <summary>Whether a unit at its highest level lacks only a spare one to merge with, of whatever model of its kind and tier.</summary>
    bool CompletesMerge(string templateId)
    {
        if (!_ItemMergeModule.HasNextMergeTier(templateId))
            return false;

        var units = _InventoryService.GetAlikeItemIds(_InventoryService.ZephInventoryDefsDict[templateId]);
        var spare = units.FindAll(unit => !_ShipSlotsEquipmentService.IsEquipped(unit));
        return units.Exists(unit => _ItemMergeModule.HasMaxStatLevel(unit) && spare.TrueForAll(other => other == unit));
    }

    string Names(List<string> ships)
    {
        string named = string.Join(", ", ships.Take(_MaxNames).Select(ship => _Localization.Get(SharedStringKeys.GetItemNameKey(ship))));
        return ships.Count > _MaxNames ? $"{named} +{ships.Count - _MaxNames}" : named;
    }
}
