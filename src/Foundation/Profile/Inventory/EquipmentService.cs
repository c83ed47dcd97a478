using TamberLib.Fleet.Equipment;
using TamberLib.State.Commands;

namespace Zeph.Profile.Inventory;

/// <summary>The current content of the slots, and the commands that change it.</summary>
public sealed class EquipmentService
{
    [Dependency] readonly EquipmentModule _EquipmentModule = null!;

    /// <summary>The occupied slots, by the item in them.</summary>
    public IReadOnlyDictionary<string, EquipState> ItemEquipStates => _EquipmentModule.ItemEquipStates;

    /// <summary>The occupied slots, by slot id.</summary>
    public IReadOnlyDictionary<string, EquipState> SlotStates => _EquipmentModule.SlotStates;

    public bool IsItemEquipped(string itemId) => _EquipmentModule.IsItemEquipped(itemId);

    public bool FreeSlot(string slotId) => _EquipmentModule.FreeSlot(slotId);

    public bool EquipItem(string slotId, string itemId) => SharedLogicCommand.EquipmentModule.EquipItem(itemId, slotId);

    public bool UnEquipItem(string slotId, string itemId) => SharedLogicCommand.EquipmentModule.UnEquipItem(itemId, slotId);

    /// <summary>Replaces the item in a slot by another one or by none. If the new one is refused, the old one stays.</summary>
    public bool Replace(string slotId, string? itemId)
    {
        string? oldItemId = _EquipmentModule.GetSlotState(slotId)?.ItemId;
        if (oldItemId is not null && !UnEquipItem(slotId, oldItemId))
            return false;
        if (string.IsNullOrEmpty(itemId) || EquipItem(slotId, itemId))
            return true;

        if (oldItemId is not null)
            EquipItem(slotId, oldItemId);
        return false;
    }
}
