using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Matchmaking;
using TamberLib.Tables.Defs;

namespace Quill.Matchmaking;

/// <summary>
/// Tells the ships that every game can build from those that none has. The match's master builds the ships of all, so a single wrong one
/// would end the battle of everybody.
/// </summary>
sealed class ShipCheck(Definitions defs)
{
    readonly Dictionary<string, List<EquipmentSlotDef>> _SlotsByShip = ShipSlotsEquipmentModule.GroupByShip(defs.EquipmentSlotDefs);

    /// <summary>JSON may say null anywhere.</summary>
    public bool IsSound(EquippedShip? ship) =>
        ship is { ShipItemId: { } id, Equipment.EquipmentItems: { } fitted }
        && _SlotsByShip.TryGetValue(id, out var slots)
        && AreSound(ship.Buffs)
        && fitted.TrueForAll(item => item is not null && slots.Exists(slot => slot.Id == item.SlotId && Fits(item.ItemData, slot)))
        && fitted.DistinctBy(item => item.SlotId).Count() == fitted.Count;

    bool Fits(EquipmentItemData? item, EquipmentSlotDef slot) =>
        item is { ItemId: { } id }
        && AreSound(item.Buffs)
        && defs.EquipmentItemDefDict.GetValueOrDefault(id)?.EquipmentSlotType == slot.SlotType;

    static bool AreSound(List<BuffData>? buffs) => buffs is not null && buffs.TrueForAll(buff => buff is { StatId: not null });
}
