/*
 * Holds the season, level, reward and daily challenge tables against one another and collects
 * mismatches in the DefinitionsCheck instead of throwing at the first. DefinitionsCheck.FindFaults
 * creates the class by reflection and calls Check, so it needs a constructor without parameters.
 * The levels and the list of season ids tie the steps together: each season's track is walked
 * level by level, and each reward must name a level and a season that exist. Faults that one row
 * causes go to Need, and gaps in a table to NeedOfPage.
 */
using TamberLib.Challenges;
using TamberLib.Defs;
using TamberLib.Equipment;
using TamberLib.Inventory;

namespace TamberLib.BattlePass;

/// <summary>Every month has a season that the screen can show, and every player gets a full set of daily challenges.</summary>
sealed class BattlePassRules : IDefinitionRules
{
    const int MonthsOfYear = 12;

    public void Check(Definitions defs, DefinitionsCheck check)
    {
        for (int month = 1; month <= MonthsOfYear; month++)
        {
            // Counting catches both slips: a month with no season gives 0, and one with two
            // seasons gives 2.
            check.NeedOfPage(defs.BattlePassSeasonDefs.Count(season => season.MonthNumber == month) == 1,
                "BattlePassSeasons", $"month {month} needs exactly one season");
        }

        CheckLevels(defs.BattlePassLevelDefs, check);
        // The rookie season is added to the ids of the table, so that its track is checked as well
        // and rewards may name it.
        List<string> seasons = [.. defs.BattlePassSeasonDefDict.Keys, BattlePassModule.RookieBPSeasonId];
        foreach (string season in seasons)
            CheckTrack(season, defs, check);
        foreach (var reward in defs.BattlePassRewardDefs)
            CheckReward(reward, seasons, defs, check);

        foreach (var daily in defs.BattlePassDailyChallenges)
            CheckDaily(daily, defs, check);
        for (int group = 1; group <= BattlePassModule.DailyChallengesCount; group++)
        {
            check.NeedOfPage(defs.BattlePassDailyChallenges.Exists(daily => daily.Group == group && SuitsEverybody(daily)),
                "BattlePassDailyChallenges", $"group {group} needs a challenge in its pool for level 1 without a filter");
        }
    }

    static void CheckLevels(List<BattlePassLevelDef> levels, DefinitionsCheck check)
    {
        check.NeedOfPage(levels.Count > 0, "BattlePassLevels", "there are no levels");
        // Rows are held against their position, so their order in the table matters: levels 0, 1,
        // 3 put the fault on the third row, which must be level 2.
        foreach (var (index, level) in levels.Index())
        {
            check.Need(level.Level == index, level, $"levels count from 0 without gaps, so this must be level {index}");
            // Index 0 is handled apart because it has no row before it. With 0, 100, 100 the third
            // row fails, since equal points do not rise.
            bool rises = index == 0 ? level.RequiredXP == 0 : level.RequiredXP > levels[index - 1].RequiredXP;
            check.Need(rises, level, "requiredXP begins at 0 and rises with every level");
        }
    }

    static void CheckTrack(string season, Definitions defs, DefinitionsCheck check)
    {
        var rewards = BattlePassModule.RewardsOf(season, defs.BattlePassLevelDefs, defs.BattlePassRewardDefs);
        check.NeedOfPage(rewards.Exists(reward => reward.IsFeatured), "BattlePassRewards", $"'{season}' has no featured reward");
        foreach (var level in defs.BattlePassLevelDefs)
        {
            // Counts types, not rewards: two Free rows give 1 and pass, Free beside Premium gives
            // 2, and a level without rewards gives 0.
            int types = rewards.Where(reward => reward.Level == level.Level).DistinctBy(reward => reward.Type).Count();
            check.NeedOfPage(types == 1, "BattlePassRewards", $"level {level.Level} of '{season}' needs rewards, all of one type");
        }
    }

    static void CheckReward(BattlePassRewardDef reward, List<string> seasons, Definitions defs, DefinitionsCheck check)
    {
        bool hasSeason = reward.SeasonId == BattlePassModule.DefaultSeasonId || seasons.Contains(reward.SeasonId);
        check.Need(hasSeason, reward, $"there is no season '{reward.SeasonId}'");
        check.Need(defs.BattlePassLevelDefs.Exists(level => level.Level == reward.Level), reward, $"there is no level {reward.Level}");
        // Stopping here keeps a reward that failed as a gift away from the lookup below, which
        // throws on an unknown id.
        if (!check.NeedGift(defs, reward, reward.ItemId, reward.Count))
            return;

        // Such a reward would set off further claims before it is booked itself.
        var item = defs.InventoryItemDefDict[reward.ItemId];
        bool movesTrack = BattlePassModule.CheckBattlePassExperience(item) || BattlePassModule.CheckBattlePassLevel(item);
        check.Need(!movesTrack, reward, "a level must not pay points or levels of the season");
    }

    static void CheckDaily(BattlePassDailyChallenge daily, Definitions defs, DefinitionsCheck check)
    {
        check.Need(daily.Group is >= 1 and <= BattlePassModule.DailyChallengesCount, daily, $"group {daily.Group} is never drawn from");
        ChallengeRules.NeedReward(check, daily, daily.RewardId, defs.BattlePassChallengeRewardDefs);
        // A filter type without a case here counts as a fault, so a new one needs its own case.
        check.Need(daily.FilterType switch
        {
            BPChallengeFilterType.None => true,
            BPChallengeFilterType.HasShipType => ChallengeRules.IsClassOfShips(defs, daily.FilterParameter),
            BPChallengeFilterType.HasEquipmentSlot => ChallengeRules.IsNameOf<EquipmentSlotType>(daily.FilterParameter),
            _ => false,
        }, daily, $"no fleet passes the filter {daily.FilterType} with '{daily.FilterParameter}'");

        if (defs.ShopItemDefDict.GetValueOrDefault(BattlePassModule.SkipChallengeItemId) is not { } skip)
            return;
        // Only rewards in the currency of the skip's price count. At a price of 50, rows of 30 and
        // 20 add up to 50 and fail, because the sum must stay below the price.
        int paidBack = defs.BattlePassChallengeRewardDefs
            .Where(reward => reward.RewardId == daily.RewardId && reward.RewardItemId == skip.PriceItemId)
            .Sum(reward => reward.RewardCount);
        check.Need(paidBack < skip.PriceItemCount, daily, "its reward pays for its own skip");
    }

    static bool SuitsEverybody(BattlePassDailyChallenge daily) =>
        daily is { AvailableInPool: true, FilterType: BPChallengeFilterType.None, MinPlayerLevel: <= 1, Weight: >= 1 };
}
