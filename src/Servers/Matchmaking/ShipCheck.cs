using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Upgrades;
using TamberLib.Remote.Matchmaking;
using TamberLib.Tables.Defs;

namespace Quill.Matchmaking;

/// <summary>
/// Tells ships that every game can build from impossible ones. The match's master builds everybody's ships, so a single wrong one would end
/// the battle for all players.
/// </summary>
sealed class ShipCheck(Definitions defs)
{
    readonly Dictionary<string, List<EquipmentSlotDef>> _SlotsByShip = ShipSlotsEquipmentModule.GroupByShip(defs.EquipmentSlotDefs);

    /// <summary>JSON may contain null anywhere.</summary>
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

    /// <summary>A ship with more upgrades than exist could not be sunk, and one with a negative number would sink at once.</summary>
    bool AreSound(List<BuffData>? buffs, int mergeTier) =>
        MostPoints(mergeTier) is { } most
        && buffs is not null
        && buffs.TrueForAll(buff => buff is { StatId: not null } && buff.BuffPoints >= 0 && buff.BuffPoints <= most)
        && buffs.DistinctBy(buff => buff.StatId).Count() == buffs.Count;

    /// <summary>The maximum for one stat. Null for a tier that does not exist.</summary>
    int? MostPoints(int mergeTier) => mergeTier == 0
        ? UpgradeItemModule.DefaultMaxUpgradeCount * (int)UpgradeType.Ultra
        : defs.MergeLevelDefs.Find(tier => tier.MergeTier == mergeTier)?.MaxLevel;
}
