/*
 * Declares the lists and maps for items, ships, equipment and upgrades, which DefinitionTable
 * finds by reflection. Load appends rows to the lists, first from the pages and then from each
 * IDefinitionsSource, and only afterwards fills the maps with the same row objects. A change to a
 * list therefore reaches its map only when OnAfterDeserialize runs again. Apply refills these
 * collections in place, so a reference to a list or map stays valid, though its rows may be
 * replaced.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Serialization;

namespace TamberLib.Tables.Defs;

// Items, their slots and their upgrades. The rows of all groups except the last are made from the items' own files.
public sealed partial class Definitions
{
    [GooglePageRef("InventoryItems")] public readonly List<InventoryItemDef> InventoryItemDefs = [];
    [GooglePageRef("InventoryItems")] public readonly Dictionary<string, InventoryItemDef> InventoryItemDefDict = [];
    /// <summary>
    /// Shares its page with InventoryItemDef: each row of the file yields one object of each class,
    /// so 3 rows put 3 in both lists. A column is accepted if either class has it.
    /// </summary>
    [GooglePageRef("InventoryItems")] public readonly List<ZephInventoryItemDef> ZephInventoryItemDefs = [];
    [GooglePageRef("InventoryItems")] public readonly Dictionary<string, ZephInventoryItemDef> ZephInventoryItemDefDict = [];
    [GooglePageRef("Availability")] public readonly List<AvailabilityDef> AvailabilityDefs = [];
    [GooglePageRef("Availability")] public readonly Dictionary<string, AvailabilityDef> AvailabilityDefDict = [];
    [GooglePageRef("ItemCompensations")] public readonly List<ItemCompensationDef> ItemCompensationDefs = [];
    /// <summary>
    /// NeedGift reports a gift of an item that neither stacks nor is unlimited, unless its id is a
    /// key here.
    /// </summary>
    [GooglePageRef("ItemCompensations")] public readonly Dictionary<string, ItemCompensationDef> ItemCompensationDefDict = [];
    [GooglePageRef("StartItems")] public readonly List<StartItemsDef> StartItemsDefs = [];
    [GooglePageRef("StartItems")] public readonly Dictionary<string, StartItemsDef> StartItemsDefDict = [];
    [GooglePageRef("MergeMap")] public readonly List<MergeMapDef> MergeMapDefs = [];

    [GooglePageRef("PawnTypes")] public readonly List<PawnTypeDef> PawnTypeDefs = [];
    [GooglePageRef("PawnTypes")] public readonly Dictionary<string, PawnTypeDef> PawnTypeDefDict = [];
    /// <summary>
    /// FitsSomeShip needs a row here with the item's slot type and Lock false, except for
    /// Camouflage.
    /// </summary>
    [GooglePageRef("ShipEquipmentSlots")] public readonly List<EquipmentSlotDef> EquipmentSlotDefs = [];
    [GooglePageRef("ShipEquipmentSlots")] public readonly Dictionary<string, EquipmentSlotDef> EquipmentSlotDefDict = [];
    [GooglePageRef("EquipmentItems")] public readonly List<EquipmentItemDef> EquipmentItemDefs = [];
    [GooglePageRef("EquipmentItems")] public readonly Dictionary<string, EquipmentItemDef> EquipmentItemDefDict = [];

    [GooglePageRef("StartShips")] public readonly List<StartShipDef> StartShipDefs = [];
    [GooglePageRef("StartShips")] public readonly Dictionary<string, StartShipDef> StartShipDefDict = [];
    [GooglePageRef("StartShipAdditionalItems")] public readonly List<StartShipAdditionalItemDef> StartShipAdditionalItemDefs = [];
    [GooglePageRef("Upgrades")] public readonly List<UpgradeDef> UpgradeDefs = [];
    [GooglePageRef("FixedUpgrades")] public readonly List<FixedUpgradeDef> FixedUpgradeDefs = [];
    [GooglePageRef("MergeLevel")] public readonly List<MergeLevelDef> MergeLevelDefs = [];
}
