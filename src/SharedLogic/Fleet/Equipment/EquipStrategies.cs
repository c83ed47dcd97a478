using TamberLib.Fleet.Ships;

namespace TamberLib.Fleet.Equipment;

/// <summary>The rules for one kind of slot. Called only for items that the player owns and the definitions still contain.</summary>
/// <remarks>A withdrawn item works like any other for players who have it.</remarks>
public interface IEquipStrategy
{
    /// <summary>Whether the slot is of this kind.</summary>
    bool IsCompatible(string hostId);

    bool CanUnEquip(string itemId, string hostId);
    bool CanEquip(string itemId, string hostId);

    /// <summary>The name of this kind of slot in the stored state.</summary>
    string GetEquipSlotType();
}

/// <summary>The one slot that holds the ship which the player commands.</summary>
public sealed class ShipEquipStrategy : IEquipStrategy
{
    public const string ShipSlot = "slot_ship";

    [Dependency] readonly EquipmentModule _EquipmentModule = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;

    public bool IsCompatible(string hostId) => hostId == ShipSlot;

    public bool CanUnEquip(string itemId, string hostId) => _ShipModule.IsShip(itemId);

    public bool CanEquip(string itemId, string hostId) => _ShipModule.IsShip(itemId) && _EquipmentModule.FreeSlot(hostId);

    public string GetEquipSlotType() => ShipSlot;
}

/// <summary>The slots on the ships.</summary>
public sealed class ModuleEquipStrategy : IEquipStrategy
{
    public const string EquipSlotType = "ship_module_slot";

    [Dependency] readonly EquipmentModule _EquipmentModule = null!;
    [Dependency] readonly ShipSlotsEquipmentModule _ShipSlotsEquipmentModule = null!;

    public bool IsCompatible(string hostId) => _ShipSlotsEquipmentModule.GetDef(hostId) is not null;

    public bool CanUnEquip(string itemId, string hostId) =>
        _ShipSlotsEquipmentModule.Fits(itemId, hostId) && _ShipSlotsEquipmentModule.GetDef(hostId) is { Lock: false };

    public bool CanEquip(string itemId, string hostId) =>
        _ShipSlotsEquipmentModule.Fits(itemId, hostId) && _EquipmentModule.FreeSlot(hostId);

    public string GetEquipSlotType() => EquipSlotType;
}
