/*
 * Grants the start items the first time that Load runs on a state, and equips any ships among
 * them; a flag in that state makes later loads return at once.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Ships;

namespace TamberLib.Fleet.Inventory;

/// <summary>Gives a profile its first possessions, when it is opened for the first time.</summary>
public sealed class StartItemsModule(ISharedLogic logic) : SharedLogicModule<StartItemsState>(logic), ILoadableModule
{
    [Dependency] readonly List<StartItemsDef> _StartItemsDefs = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly EquipmentModule _EquipmentModule = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;

    public void Load()
    {
        if (State.StartItemsGiven)
            return;

        State.StartItemsGiven = true;
        var responses = _InventoryModule.AddItems(_StartItemsDefs.Select(def => new AddItemRequest(def.Id, def.Amount)));
        // IsShip looks for a ship state under the instance id, so it can answer only after
        // AddItems has run.
        foreach (var ship in responses.Where(response => _ShipModule.IsShip(response.ItemId)))
            _EquipmentModule.EquipItem(ship.ItemId, ShipEquipStrategy.ShipSlot);
    }
}
