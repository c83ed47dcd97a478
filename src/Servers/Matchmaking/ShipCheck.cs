using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Upgrades;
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
        && AreSound(ship.Buffs, ship.MergeTier)
        && fitted.TrueForAll(item => item is not null && slots.Exists(slot => slot.Id == item.SlotId && Fits(item.ItemData, slot)))
        && fitted.DistinctBy(item => item.SlotId).Count() == fitted.Count;

    bool Fits(EquipmentItemData? item, EquipmentSlotDef slot) =>
        item is { ItemId: { } id }
        && AreSound(item.Buffs, item.MergeTier)
        && defs.EquipmentItemDefDict.GetValueOrDefault(id)?.EquipmentSlotType == slot.SlotType;

    /// <summary>A ship with more upgrades than there are could not be sunk, and one with fewer than none would not be afloat.</summary>
    bool AreSound(List<BuffData>? buffs, int mergeTier) =>
        MostPoints(mergeTier) is { } most
        && buffs is not null
        && buffs.TrueForAll(buff => buff is { StatId: not null } && buff.BuffPoints >= 0 && buff.BuffPoints <= most)
        && buffs.DistinctBy(buff => buff.StatId).Count() == buffs.Count;

    /// <summary>On one stat. Null for a tier that there is not.</summary>
    int? MostPoints(int mergeTier) => mergeTier == 0
        ? UpgradeItemModule.DefaultMaxUpgradeCount * (int)UpgradeType.Ultra
        : defs.MergeLevelDefs.Find(tier => tier.MergeTier == mergeTier)?.MaxLevel;
}
