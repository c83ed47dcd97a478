/*
 * Guards what the equipment modules take for granted about the tables. Check covers ships, slot
 * defaults and the items that go into slots, then hands over to CheckStartShips. The tables and
 * the reporting methods come from the DefinitionRules base class.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Tables.Defs;

namespace TamberLib.Fleet.Equipment;

/// <summary>Checks ships, their slots and the choice of the first ship.</summary>
sealed class EquipmentRules : DefinitionRules
{
    protected override void Check()
    {
        var shipsWithSlots = Defs.EquipmentSlotDefs.Select(slot => slot.PawnId).ToHashSet();
        foreach (var ship in Defs.InventoryItemDefs.Where(ShipModule.IsShipItemDef))
        {
            Need(shipsWithSlots.Contains(ship.Id), ship, "a ship needs slots");
            // EquipmentModule keys its state by slot id, so two copies of one ship would share the
            // same fitted items.
            Need(ship is { Stackable: false, MaxCount: 1 }, ship, "slots belong to the template, so a ship needs a maxCount of 1");
        }

        foreach (var slot in Defs.EquipmentSlotDefs.Where(slot => slot.DefaultItem.Length > 0))
            CheckDefaultItem(slot);
        foreach (var item in Defs.EquipmentItemDefs)
        {
            // EquipItem refuses an instance that is already in a slot, so one stack could not fill
            // two slots.
            if (Follow(item, item.Id, Defs.InventoryItemDefDict, out var def))
                Need(!def.Stackable, item, "what goes into a slot must not stack");
        }

        CheckStartShips();
    }

    void CheckDefaultItem(EquipmentSlotDef slot)
    {
        if (!Follow(slot, slot.DefaultItem, Defs.InventoryItemDefDict, out var item))
            return;
        bool fits = Defs.EquipmentItemDefDict.GetValueOrDefault(item.Id)?.EquipmentSlotType == slot.SlotType;
        Need(fits, slot, $"'{item.Id}' does not fit a {slot.SlotType} slot");
        // FillWithDefaults skips an item that CanAdd refuses. With a MaxCount of 1, a player who
        // already owns a copy would get the next ship with this slot empty; -1 passes, since
        // UnlimitedCount means below zero.
        Need(item is { Enabled: true, UnlimitedCount: true }, slot, $"'{item.Id}' must be enabled and have no maxCount");
        bool hasFamily = Defs.ZephInventoryItemDefDict.GetValueOrDefault(item.Id) is { ItemSubType: not InventoryItemSubtype.None };
        Need(hasFamily, slot, $"'{item.Id}' needs an itemSubType");
    }

    void CheckStartShips()
    {
        // ReplaceLostShip falls back on the first free ship when a player has no usable one left.
        // An empty table fails here too.
        NeedOfPage(Defs.StartShipDefs.Exists(ship => ship.PremiumPackId.Length == 0), "StartShips", "at least one must be free");
        foreach (var ship in Defs.StartShipDefs)
        {
            if (Follow(ship, ship.Id, Defs.InventoryItemDefDict, out var def))
                Need(ShipModule.IsShipItemDef(def) && def.Enabled, ship, "is not a ship that a player can sail");
            bool isInPack = Defs.ShopItemPackDefs.Exists(line => line.PackId == ship.PremiumPackId && line.ItemId == ship.Id);
            Need(ship.PremiumPackId.Length == 0 || isInPack, ship, $"'{ship.PremiumPackId}' is not a shop item that contains it");
        }

        foreach (var gift in Defs.StartShipAdditionalItemDefs)
        {
            Follow(gift, gift.ShipId, Defs.StartShipDefDict, out _);
            NeedGift(gift, gift.ItemId, count: 1);
        }
    }
}
