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
        var users = _ItemMergeModule.IsMergableItemByItemTypeId(templateId)
            ? carriers
            : carriers.FindAll(ship => _ShipSlotsEquipmentService.HasPlaceFor(templateId, ship));
        Text.Color = users.Count > 0 ? Palette.TextMid : Palette.Warn;
        if (users.Count > 0)
            Text.Says("Shop/Carriers", Names(users));
        else if (carriers.Count > 0)
            Text.Says("Shop/Carriers/Aboard", Names(carriers));
        else
            Text.Says("Shop/Carriers/None");
    }

    string Names(List<string> ships)
    {
        string named = string.Join(", ", ships.Take(_MaxNames).Select(ship => _Localization.Get(SharedStringKeys.GetItemNameKey(ship))));
        return ships.Count > _MaxNames ? $"{named} +{ships.Count - _MaxNames}" : named;
    }
}
