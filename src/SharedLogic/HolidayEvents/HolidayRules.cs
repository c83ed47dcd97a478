/*
 * Validates the holiday events and their rewards. One pass takes the events in order of their
 * start and compares each with the one before it; a second pass takes the reward rows themselves,
 * and so also reaches those whose event does not exist.
 */
using TamberLib.Defs;
using TamberLib.Inventory;
using TamberLib.Ships;

namespace TamberLib.HolidayEvents;

/// <summary>Every event has its days to itself, tokens to earn, and a ship at the end of its steps.</summary>
sealed class HolidayRules : IDefinitionRules
{
    public void Check(Definitions defs, DefinitionsCheck check)
    {
        var rewards = defs.HolidayRewardDefs.ToLookup(reward => reward.EventId);
        HolidayEventDef? before = null;
        foreach (var row in defs.HolidayEventDefs.OrderBy(row => row.StartTimeTicks))
        {
            check.Need(row.DurationInDays >= 1, row, "it must last a day at least");
            // The end is exclusive: an event may begin at the very tick at which the one before it
            // ends.
            check.Need(before is null || before.EndTimeTicks <= row.StartTimeTicks, row, $"it begins while '{before?.Id}' still runs");
            check.Need(row is { FreePoints: >= 1, DailyShipWinPoints: >= 1 }, row, "clicks and battles must bring tokens");
            check.Need(row.FreePointsSecondsOfRepeat >= 1, row, "free tokens need a time to wait");

            // Rewards of equal cost form one step, so with costs of 10, 50 and 50 both rows at 50
            // are searched for a ship. An event without rewards gives null here and fails the next
            // check.
            var dearest = rewards[row.Id].GroupBy(reward => reward.Cost).MaxBy(step => step.Key);
            check.Need(dearest?.Any(IsShip) ?? false, row, "its dearest step must hold a ship, which heads its screen");
            before = row;
        }

        foreach (var reward in defs.HolidayRewardDefs)
        {
            check.Follow(reward, reward.EventId, defs.HolidayEventDefDict, out _);
            check.Need(reward.Cost >= 1, reward, "a step costs at least one point");
            check.NeedGift(defs, reward, reward.ItemId, reward.Count);
        }

        bool IsShip(HolidayRewardDef reward) =>
            defs.InventoryItemDefDict.TryGetValue(reward.ItemId, out var item) && ShipModule.IsShipItemDef(item);
    }
}
