/*
 * Checks the steps and gifts of all pools, then ties the start pool to the ships a player begins
 * with: its first gift must be a turret weapon, and each of those ships must have an open slot for
 * it.
 */
using TamberLib.Defs;
using TamberLib.Equipment;
using TamberLib.Inventory;

namespace TamberLib.DailyRewards;

/// <summary>Every step can be reached, and the first suits the lesson on fitting a weapon.</summary>
sealed class DailyRewardRules : IDefinitionRules
{
    public void Check(Definitions defs, DefinitionsCheck check)
    {
        HashSet<(string, int)> steps = [];
        foreach (var row in defs.DailyRewardDefs)
        {
            // A step below 1 is refused before it enters the set; a repeated pair is blamed on its
            // later row.
            check.Need(row.Step >= 1 && steps.Add((row.PoolId, row.Step)),
                row, "a step counts from 1 and has one row, or it is never paid");
            check.NeedGift(defs, row, row.ItemId, row.ItemCount);
        }

        var first = defs.DailyRewardDefs.Where(row => row.PoolId == DailyRewardModule.StartDailyRewardPool).MinBy(row => row.Step);
        // An item that is not equipment gives null, which is not Turret, so it ends as a fault and
        // not an exception.
        bool fitsTurret = defs.EquipmentItemDefDict.GetValueOrDefault(first?.ItemId ?? "")?.EquipmentSlotType == EquipmentSlotType.Turret;
        check.NeedOfPage(fitsTurret,
            "DailyRewards", $"the pool '{DailyRewardModule.StartDailyRewardPool}' must begin with a weapon for a turret");
        foreach (var ship in defs.StartShipDefs)
        {
            bool hasTurret = defs.EquipmentSlotDefs
                .Exists(slot => slot.PawnId == ship.Id && slot is { SlotType: EquipmentSlotType.Turret, Lock: false });
            check.Need(hasTurret, ship, "needs a turret slot for the first daily gift");
        }
    }
}
