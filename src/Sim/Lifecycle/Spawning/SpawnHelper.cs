/*
 * Walks the equipment in order and gives each item as many consecutive socket ids as its slot has
 * places. Weapons, launchers and abilities also get game ids, made by local functions that advance
 * shared counters. The result therefore depends on the order of the items, and the same equipment
 * with the same arguments gives the same ids.
 */
using Quill.Protocol;
using Quill.Stats;
using TamberLib.Remote.Matchmaking;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;

namespace Zeph.Lifecycle.Spawning;

/// <summary>Numbers the sockets of a ship that is shown outside a battle, where no room does it.</summary>
public static class SpawnHelper
{
    /// <param name="slotIdFilter">Limits the result to one slot's items, which keep their ids among all; empty for all.</param>
    public static (List<SocketSpawnData> Sockets, List<AbilitySpawnData> Abilities, string? Camouflage) GenerateFakeSocketData(
        ShipSlotsEquipmentService slots, Equipment equipment, byte playerIndex, byte groupNumber, byte numberInGroup,
        string? slotIdFilter, StatsController shipStats)
    {
        List<SocketSpawnData> sockets = [];
        List<AbilitySpawnData> abilities = [];
        string? camouflage = null;
        // Runs on across all items: slots with 2, 1 and 3 places get the sockets 0 to 1, 2, and 3
        // to 5.
        int socketId = 0;
        byte weaponNumber = 0;
        foreach (var (groupId, item) in equipment.EquipmentItems.Index())
        {
            var (count, type) = slots.GetSlotData(item.SlotId);
            string itemId = item.ItemData.ItemId;
            var slot = slots.ShipEquipmentSlotDefsDict.GetValueOrDefault(item.SlotId);
            string? model = string.IsNullOrEmpty(slot?.OverrideSpawnItem) ? null : slot.OverrideSpawnItem;
            // Applies to sockets only; abilities and camouflage are returned whatever the filter
            // is.
            bool wanted = string.IsNullOrEmpty(slotIdFilter) || slotIdFilter == item.SlotId;

            // A landing party that is flown in is shown on deck as the ship's helicopter.
            if (type == EquippedSocketType.HelicopterLanding)
            {
                itemId = shipStats.GetStatValue<string>(PawnStatId.HelicopterLandingItemId);
                type = EquippedSocketType.Vehicle;
            }

            // The socket id advances for every type, also for those that add nothing to the lists,
            // so later items keep their places.
            for (int end = socketId + count; socketId < end; socketId++)
            {
                // Abilities draw from the same counter as weapons, so the two never share a number
                // within one call.
                if (type == EquippedSocketType.Ability)
                    abilities.Add(new AbilitySpawnData(NextWeapon(), socketId, groupId, itemId));
                else if (type == EquippedSocketType.Camouflage)
                    camouflage = itemId.Length > 0 ? itemId : null;
                else if (NextSocket(type) is { } gameId && wanted)
                    sockets.Add(new SocketSpawnData(gameId, socketId, groupId, itemId, MergeTier: 0, model, itemId, type));
            }
        }

        return (sockets, abilities, camouflage);

        // NextSocket must stay on the left of the test for wanted: it advances the counters even
        // for items that are filtered out, and this keeps the ids equal with and without a filter.
        uint? NextSocket(EquippedSocketType type) => type switch
        {
            EquippedSocketType.Weapon => NextWeapon(),
            EquippedSocketType.Vehicle or EquippedSocketType.StraightLanding => NextLauncher(),
            _ => null,
        };

        uint NextWeapon() => GameEntityIdExtension.GenerateGameEntityId(playerIndex, groupNumber, numberInGroup, ++weaponNumber, 0);

        // Each launcher opens a group of its own: if groupNumber comes in as 0, the first launcher
        // gets group 1 and the second group 2.
        uint NextLauncher() => GameEntityIdExtension.GenerateGameEntityId(playerIndex, ++groupNumber, 0, 0, 0);
    }
}
