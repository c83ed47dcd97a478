/*
 * Checks the roulette tables in three passes: the seasons, then each roulette with its own prizes,
 * then each prize by itself. DropRouletteModule moves on by adding 1 to the season id, so the
 * numbers may have no gaps. A prize that names an unknown roulette is in no roulette's list, so
 * only the last pass meets it.
 */
using TamberLib.Tables.Defs;

namespace TamberLib.Trade.Roulettes;

/// <summary>Ensures that the roulettes can go on for ever, with a prize for every spin.</summary>
sealed class RouletteRules : DefinitionRules
{
    const string Page = "DropRoulettes";

    /// <summary>A roulette never follows itself, so with one season its prizes would not come back.</summary>
    const int MinSeasons = 2;

    const int MinDuration = (int)TimeSpan.MillisecondsPerMinute;

    protected override void Check()
    {
        // With ids 1 and 3 the range is 1 to 3, so the gap at 2 is reported. DefaultIfEmpty gives
        // 0 for an empty table, where Max would throw.
        int seasons = Math.Max(MinSeasons, Defs.DropRouletteDefs.Select(def => def.SeasonId).DefaultIfEmpty().Max());
        foreach (int season in Enumerable.Range(1, seasons))
        {
            foreach (var type in Enum.GetValues<RouletteType>())
            {
                int count = Defs.DropRouletteDefs.Count(def => def.SeasonId == season && def.Type == type);
                NeedOfPage(count == 1, Page, $"season {season} needs exactly one {type} roulette");
            }
        }

        NeedOfPage(Defs.ConditionDefs.Exists(row => row.ConditionId == DropRouletteModule.OpenCondition), "Conditions",
            $"the roulettes need a condition '{DropRouletteModule.OpenCondition}'");
        foreach (var roulette in Defs.DropRouletteDefs)
            CheckRoulette(roulette, Defs.DropRoulettePoolDefs.FindAll(prize => prize.DropRouletteId == roulette.Id));
        foreach (var prize in Defs.DropRoulettePoolDefs)
        {
            Follow(prize, prize.DropRouletteId, Defs.DropRouletteDefDict, out _);
            NeedGift(prize, prize.ItemTypeId, prize.Amount);
            // A PickUpCount of 0 closes the slot from the start, while a negative one means no
            // limit.
            Need(prize.PickUpCount != 0 && (prize.TargetRoll > 0 || prize.Weight > 0), prize, "can never be won");
        }
    }

    void CheckRoulette(DropRouletteDef roulette, List<DropRoulettePoolDef> prizes)
    {
        Need(roulette.SeasonId >= 1, roulette, "seasons count from 1");
        Need(roulette.Duration >= MinDuration, roulette, "lasts less than a minute; a duration is in milliseconds");
        // The list pattern matches exactly one element, so two featured prizes fail as well as
        // none.
        Need(prizes.FindAll(prize => prize.Featured) is [{ TargetRoll: > 0 }], roulette, "needs one featured prize, with a targetRoll");
        // Such a prize is never used up, so CanTakeMore stays true for its slot and the draw by
        // weight always has a candidate.
        bool neverRunsOut = prizes.Exists(prize => prize is { PickUpCount: < 0, TargetRoll: < 1, Weight: > 0 });
        Need(neverRunsOut, roulette, "needs a prize with a weight, no targetRoll and no limit");
    }
}
