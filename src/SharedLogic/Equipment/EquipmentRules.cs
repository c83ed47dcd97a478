/*
 * Checks the equipment tables against the other definitions and passes each condition to the
 * DefinitionsCheck that the caller hands in. Check runs the rules for ships and slot items, sends
 * each slot that has a default item through CheckDefaultItem, and ends with CheckStartShips. The
 * class keeps no state, so the definitions and the check travel as arguments. Where a rule needs
 * the definition behind an id, it runs only if Follow has found it.
 */
using TamberLib.Defs;
using TamberLib.Inventory;
using TamberLib.Ships;

namespace TamberLib.Equipment;

/// <summary>What fitting out demands of ships, their slots and the choice of the first one.</summary>
sealed class EquipmentRules : IDefinitionRules
{
    public void Check(Definitions defs, DefinitionsCheck check)
    {
        var shipsWithSlots = defs.EquipmentSlotDefs.Select(slot => slot.PawnId).ToHashSet();
        foreach (var ship in defs.InventoryItemDefs.Where(ShipModule.IsShipItemDef))
        {
            check.Need(shipsWithSlots.Contains(ship.Id), ship, "a ship needs slots");
            check.Need(ship is { Stackable: false, MaxCount: 1 }, ship, "slots belong to the template, so a ship needs a maxCount of 1");
        }

        foreach (var slot in defs.EquipmentSlotDefs.Where(slot => slot.DefaultItem.Length > 0))
            CheckDefaultItem(slot, defs, check);
        foreach (var item in defs.EquipmentItemDefs)
        {
            if (check.Follow(item, item.Id, defs.InventoryItemDefDict, out var def))
                check.Need(!def.Stackable, item, "what goes into a slot must not stack");
        }

        CheckStartShips(defs, check);
    }

    static void CheckDefaultItem(EquipmentSlotDef slot, Definitions defs, DefinitionsCheck check)
    {
        if (!check.Follow(slot, slot.DefaultItem, defs.InventoryItemDefDict, out var item))
            return;
        // An item without a row in EquipmentItemDefDict gives null here, which equals no slot
        // type, so it counts as a misfit too.
        bool fits = defs.EquipmentItemDefDict.GetValueOrDefault(item.Id)?.EquipmentSlotType == slot.SlotType;
        check.Need(fits, slot, $"'{item.Id}' does not fit a {slot.SlotType} slot");
        check.Need(item is { Enabled: true, UnlimitedCount: true }, slot, $"'{item.Id}' must be enabled and have no maxCount");
        bool hasFamily = defs.ZephInventoryItemDefDict.GetValueOrDefault(item.Id) is { ItemSubType: not InventoryItemSubtype.None };
        check.Need(hasFamily, slot, $"'{item.Id}' needs an itemSubType");
    }

    static void CheckStartShips(Definitions defs, DefinitionsCheck check)
    {
        check.NeedOfPage(defs.StartShipDefs.Exists(ship => ship.PremiumPackId.Length == 0), "StartShips", "at least one must be free");
        foreach (var ship in defs.StartShipDefs)
        {
            if (check.Follow(ship, ship.Id, defs.InventoryItemDefDict, out var def))
                check.Need(ShipModule.IsShipItemDef(def) && def.Enabled, ship, "is no ship that a player can sail");
            // For a free ship this result does not matter, since the next line accepts an empty
            // PremiumPackId first. For the others, a single pack line must name both the pack and
            // the ship.
            bool isInPack = defs.ShopItemPackDefs.Exists(line => line.PackId == ship.PremiumPackId && line.ItemId == ship.Id);
            check.Need(ship.PremiumPackId.Length == 0 || isInPack, ship, $"'{ship.PremiumPackId}' is no shop item that holds it");
        }

        foreach (var gift in defs.StartShipAdditionalItemDefs)
        {
            // The result is dropped because the gift itself is checked whether or not its ship is
            // found.
            check.Follow(gift, gift.ShipId, defs.StartShipDefDict, out _);
            check.NeedGift(defs, gift, gift.ItemId, count: 1);
        }
    }
}
