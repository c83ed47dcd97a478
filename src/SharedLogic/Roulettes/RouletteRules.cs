using TamberLib.Defs;
using TamberLib.Inventory;

namespace TamberLib.Roulettes;

/// <summary>What keeps the roulettes turning for ever, with a prize for every spin.</summary>
sealed class RouletteRules : IDefinitionRules
{
    const string Page = "DropRoulettes";

    /// <summary>A roulette never follows itself, so with one season its prizes would not come back.</summary>
    const int FewestSeasons = 2;

    const int ShortestDuration = (int)TimeSpan.MillisecondsPerMinute;

    public void Check(Definitions defs, DefinitionsCheck check)
    {
        int seasons = Math.Max(FewestSeasons, defs.DropRouletteDefs.Select(def => def.SeasonId).DefaultIfEmpty().Max());
        foreach (int season in Enumerable.Range(1, seasons))
        {
            foreach (var type in Enum.GetValues<RouletteType>())
            {
                int count = defs.DropRouletteDefs.Count(def => def.SeasonId == season && def.Type == type);
                check.NeedOfPage(count == 1, Page, $"season {season} needs exactly one {type} roulette");
            }
        }

        foreach (var roulette in defs.DropRouletteDefs)
            CheckRoulette(roulette, defs.DropRoulettePoolDefs.FindAll(prize => prize.DropRouletteId == roulette.Id), check);
        foreach (var prize in defs.DropRoulettePoolDefs)
        {
            check.Follow(prize, prize.DropRouletteId, defs.DropRouletteDefDict, out _);
            check.NeedGift(defs, prize, prize.ItemTypeId, prize.Amount);
            check.Need(prize.PickUpCount != 0 && (prize.TargetRoll > 0 || prize.Weight > 0), prize, "can never be won");
        }
    }

    static void CheckRoulette(DropRouletteDef roulette, List<DropRoulettePoolDef> prizes, DefinitionsCheck check)
    {
        check.Need(roulette.SeasonId >= 1, roulette, "seasons count from 1");
        check.Need(roulette.Duration >= ShortestDuration, roulette, "lasts less than a minute; a duration is in milliseconds");
        check.Need(prizes.FindAll(prize => prize.Featured) is [{ TargetRoll: > 0 }], roulette,
            "needs one featured prize, with a targetRoll");
        bool neverRunsOut = prizes.Exists(prize => prize is { PickUpCount: < 0, TargetRoll: < 1, Weight: > 0 });
        check.Need(neverRunsOut, roulette, "needs a prize with a weight, no targetRoll and no limit");
    }
}
