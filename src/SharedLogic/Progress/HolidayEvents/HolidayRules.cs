/*
 * Checks the holiday events and their rewards in three passes. The first takes the events by start
 * time and tests length, overlap, income and the last step, with TokensOf working out what a
 * regular player earns. The second tests each reward row by itself. The third compares battle pass
 * rewards with the events' gifts, where IsSeason picks the seasons and RunsIn tells whether season
 * and event meet.
 */
using TamberLib.Fleet.Ships;
using TamberLib.Progress.BattlePass;
using TamberLib.Tables.Defs;

namespace TamberLib.Progress.HolidayEvents;

/// <summary>
/// Events must not overlap. Each needs ways to earn tokens, and its last step a ship that no pass sells at the same time.
/// </summary>
sealed class HolidayRules : DefinitionRules
{
    protected override void Check()
    {
        var rewards = Defs.HolidayRewardDefs.ToLookup(reward => reward.EventId);
        HolidayEventDef? before = null;
        foreach (var row in Defs.HolidayEventDefs.OrderBy(row => row.StartTimeTicks))
        {
            Need(row.DurationInDays >= 1, row, "it must last a day at least");
            // Comparing neighbours is enough because the rows are sorted by start. An event may
            // begin on the very tick at which the one before ends, as EndTimeTicks is no longer
            // part of it.
            Need(before is null || before.EndTimeTicks <= row.StartTimeTicks, row, $"it begins while '{before?.Id}' still runs");
            Need(row is { FreePoints: >= 1, DailyShipWinPoints: >= 1 }, row, "clicks and battles must bring tokens");
            Need(row.FreePointsSecondsOfRepeat >= 1, row, "free tokens need a time to wait");

            // For an event without rewards dearest is null. This check then fails and the one on
            // the cost passes, so the gap is named once.
            var dearest = rewards[row.Id].GroupBy(reward => reward.Cost).MaxBy(step => step.Key);
            Need(dearest?.Any(IsShip) ?? false, row, "its most expensive step must contain a ship, which its screen shows at the top");
            int earned = TokensOf(row);
            // Costs are not added up, because points are not spent: enough for the dearest step is
            // enough for all.
            Need(dearest is null || dearest.Key <= earned, row,
                $"its most expensive step costs {dearest?.Key}, and one click and one good battle a day bring {earned} tokens");
            before = row;
        }

        foreach (var reward in Defs.HolidayRewardDefs)
        {
            Follow(reward, reward.EventId, Defs.HolidayEventDefDict, out _);
            Need(reward.Cost >= 1, reward, "a step costs at least one point");
            NeedGift(reward, reward.ItemId, reward.Count);
        }

        foreach (var reward in Defs.BattlePassRewardDefs.Where(reward => IsOwnedOnce(reward.ItemId) && IsSeason(reward.SeasonId)))
        {
            // RunsIn compares months only: an event of 5 days from 30 October meets the seasons of
            // months 10 and 11.
            var free = Defs.HolidayEventDefs
                .Find(row => rewards[row.Id].Any(gift => gift.ItemId == reward.ItemId) && RunsIn(row, reward.SeasonId));
            Need(free is null, reward, $"a pass must not sell '{reward.ItemId}' while '{free?.Id}' gives it");
        }

        bool IsShip(HolidayRewardDef reward) =>
            Defs.InventoryItemDefDict.TryGetValue(reward.ItemId, out var item) && ShipModule.IsShipItemDef(item);
    }

    /// <summary>The tokens earned by one visit on each of its days.</summary>
    static int TokensOf(HolidayEventDef row)
    {
        // A wait shorter than a day counts as a day, since one visit gives one click. With a wait
        // of 48 hours, 7 days hold 3 clicks (3.5 cut down); at 10 tokens a battle and 5 a click
        // that makes 7 * 10 + 3 * 5 = 85.
        double daysToClick = Math.Max(1, row.FreePointsSecondsOfRepeat / TimeSpan.FromDays(1).TotalSeconds);
        return row.DurationInDays * row.DailyShipWinPoints + (int)(row.DurationInDays / daysToClick) * row.FreePoints;
    }

    /// <summary>
    /// The two named seasons count even without a row in the season table, and RunsIn then lets
    /// them meet any event. Rewards of other seasons missing from the table are left out of the
    /// comparison.
    /// </summary>
    bool IsSeason(string id) =>
        id is BattlePassModule.RookieBPSeasonId or BattlePassModule.DefaultSeasonId || Defs.BattlePassSeasonDefDict.ContainsKey(id);

    /// <summary>A season without a month, such as a new player's first, may overlap any event.</summary>
    bool RunsIn(HolidayEventDef row, string seasonId) => Defs.BattlePassSeasonDefDict.GetValueOrDefault(seasonId) is not { } season
        || Enumerable.Range(0, Math.Max(0, row.DurationInDays)).Any(day => row.StartTime.AddDays(day).Month == season.MonthNumber);
}
