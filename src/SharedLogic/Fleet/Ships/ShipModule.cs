/*
 * Keeps one ShipState for each ship instance, and takes the presence of that record as the mark of
 * a ship. ItemProcessor creates the records through CreateState, once CheckCompatability has
 * accepted the template, and drops them through RemoveState. Which ship is current is not stored
 * here: it is the first one that EquipmentModule reports as equipped.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Tables;

namespace TamberLib.Fleet.Ships;

/// <summary>Knows which of the player's items are ships, and which of them is the current one.</summary>
public sealed class ShipModule(ISharedLogic logic) : SharedLogicModule<ShipModuleState>(logic), IItemStateProvider<ShipState>
{
    const string NoSubtype = "None";

    [Dependency] readonly EquipmentModule _EquipmentModule = null!;
    [Dependency] readonly ShipSlotsEquipmentModule _ShipSlotsEquipmentModule = null!;
    [Dependency] readonly Dictionary<string, PawnTypeDef> _PawnTypeDefsDict = null!;

    public IEnumerable<string> ShipItems => State.States.Keys;

    /// <summary>The instance that the player commands; null before the first ship.</summary>
    public string? CurrentShipId => ShipItems.FirstOrDefault(IsEquipped);

    public static bool IsShipItemDef(InventoryItemDef def) => def.Type == ItemConstants.ShipType;

    public bool IsEquipped(string instanceId) => _EquipmentModule.IsItemEquipped(instanceId);

    public bool IsShip(string instanceId) => State.States.ContainsKey(instanceId);

    /// <summary>
    /// A template without a PawnTypeDef gives "None" rather than null.
    /// </summary>
    public string GetPawnSubType(string templateId) => _PawnTypeDefsDict.GetValueOrDefault(templateId)?.PawnSubtype ?? NoSubtype;

    public ShipState? GetState(string instanceId) => State.States.GetValueOrDefault(instanceId);

    public bool CheckCompatability(InventoryItemDef def) => IsShipItemDef(def);

    public void CreateState(string instanceId, string templateId) => State.States.Add(instanceId, new ShipState());

    public void RemoveState(string instanceId, string templateId)
    {
        State.States.Remove(instanceId);
        // This method runs for every removed instance, so the template may not be a ship;
        // RemoveSlots is called with it all the same.
        _ShipSlotsEquipmentModule.RemoveSlots(templateId);
    }
}
