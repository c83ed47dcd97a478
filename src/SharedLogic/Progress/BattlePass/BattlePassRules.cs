/*
 * Checks the battle pass tables against what BattlePassModule relies on when it picks a season,
 * computes a level, pays rewards and draws daily challenges. Check goes from the whole to the row:
 * months, levels, the track of each season that can be shown, single rewards, then daily
 * challenges and their groups. Tracks are built with the module's own RewardsOf, so they are
 * judged with the default rewards already filled in. Need reports against a row, NeedOfPage
 * against a table when no single row is to blame.
 */
using TamberLib.Progress.Challenges;
using TamberLib.Tables.Defs;

namespace TamberLib.Progress.BattlePass;

/// <summary>Every month needs a season that the screen can show, and every player a full set of daily challenges.</summary>
sealed class BattlePassRules : DefinitionRules
{
    const int MonthsOfYear = 12, MaxLevelsWithoutGift = 3;

    protected override void Check()
    {
        for (int month = 1; month <= MonthsOfYear; month++)
        {
            // GetSeasonId takes the first season with the month's number: with none SwitchSeason
            // throws, and a second one would never be picked.
            NeedOfPage(Defs.BattlePassSeasonDefs.Count(season => season.MonthNumber == month) == 1,
                "BattlePassSeasons", $"month {month} needs exactly one season");
        }

        CheckLevels(Defs.BattlePassLevelDefs);
        // The rookie season is chosen by its constant and not by month, so its id is added by
        // hand.
        List<string> seasons = [.. Defs.BattlePassSeasonDefDict.Keys, BattlePassModule.RookieBPSeasonId];
        // DistinctBy keeps the first season of a month, the same one that GetSeasonId finds.
        var shown = Defs.BattlePassSeasonDefs.DistinctBy(season => season.MonthNumber).Select(season => season.Id);
        foreach (string season in shown.Append(BattlePassModule.RookieBPSeasonId))
            CheckTrack(season);
        foreach (var reward in Defs.BattlePassRewardDefs)
            CheckReward(reward, seasons);

        var ofSeasons = Defs.BattlePassRewardDefs.Where(reward => seasons.Contains(reward.SeasonId));
        // Twins are sought across seasons as well as within one, because a player keeps such an
        // item from one season to the next.
        foreach (var twins in ofSeasons.Where(reward => IsOwnedOnce(reward.ItemId)).GroupBy(reward => reward.ItemId))
            Need(twins.Count() == 1, twins.Last(),
                $"players who buy every pass already have '{twins.Key}' from '{twins.First().SeasonId}'");

        foreach (var daily in Defs.BattlePassDailyChallenges)
            CheckDaily(daily);
        for (int group = 1; group <= BattlePassModule.DailyChallengesCount; group++)
        {
            // A new player may match no filter, so each group needs one challenge that depends on
            // neither fleet nor level.
            NeedOfPage(Defs.BattlePassDailyChallenges.Exists(daily => daily.Group == group && SuitsEverybody(daily)),
                "BattlePassDailyChallenges", $"group {group} needs a challenge in its pool for level 1 without a filter");
        }
    }

    void CheckLevels(List<BattlePassLevelDef> levels)
    {
        NeedOfPage(levels.Count > 0, "BattlePassLevels", "there are no levels");
        foreach (var (index, level) in levels.Index())
        {
            Need(level.Level == index, level, $"levels count from 0 without gaps, so this must be level {index}");
            // GetCurrentLvl stops at the first row above the player's points, so a row out of
            // order would hide those after it. Requirements of 0, 100, 100 fail at the third row.
            // Index 0 has no predecessor and must be 0, which puts a player without points on
            // level 0.
            bool rises = index == 0 ? level.RequiredXP == 0 : level.RequiredXP > levels[index - 1].RequiredXP;
            Need(rises, level, "requiredXP begins at 0 and rises with every level");
        }
    }

    void CheckTrack(string season)
    {
        var rewards = BattlePassModule.RewardsOf(season, Defs.BattlePassLevelDefs, Defs.BattlePassRewardDefs);
        NeedOfPage(rewards.Exists(reward => reward.IsFeatured), "BattlePassRewards", $"'{season}' has no featured reward");
        int levelsWithoutGift = 0;
        foreach (var level in Defs.BattlePassLevelDefs)
        {
            var types = rewards.Where(reward => reward.Level == level.Level).Select(reward => reward.Type).Distinct().ToList();
            // A count of 0 means that neither the season nor the default has rewards for the
            // level; 2 or more means mixed types.
            NeedOfPage(types.Count == 1, "BattlePassRewards", $"level {level.Level} of '{season}' needs rewards, all of one type");
            // Three levels in a row without a free reward bring the count to 3 and pass; a fourth
            // fails. A free reward sets it back to 0.
            levelsWithoutGift = types.Contains(BattlePassRewardType.Free) ? 0 : levelsWithoutGift + 1;
            NeedOfPage(levelsWithoutGift <= MaxLevelsWithoutGift, "BattlePassRewards",
                $"up to level {level.Level} '{season}' gives a player without a pass nothing {levelsWithoutGift} times in a row");
        }
    }

    void CheckReward(BattlePassRewardDef reward, List<string> seasons)
    {
        // The default season is accepted here by name, since its rows fill the gaps of other
        // seasons.
        bool hasSeason = reward.SeasonId == BattlePassModule.DefaultSeasonId || seasons.Contains(reward.SeasonId);
        Need(hasSeason, reward, $"there is no season '{reward.SeasonId}'");
        Need(Defs.BattlePassLevelDefs.Exists(level => level.Level == reward.Level), reward, $"there is no level {reward.Level}");
        if (!NeedGift(reward, reward.ItemId, reward.Count))
            return;

        // Such a reward would trigger further claims before it is recorded itself.
        var item = Defs.InventoryItemDefDict[reward.ItemId];
        bool movesTrack = BattlePassModule.CheckBattlePassExperience(item) || BattlePassModule.CheckBattlePassLevel(item);
        Need(!movesTrack, reward, "a level must not pay points or levels of the season");
    }

    void CheckDaily(BattlePassDailyChallenge daily)
    {
        Need(daily.Group is >= 1 and <= BattlePassModule.DailyChallengesCount, daily, $"group {daily.Group} is never drawn from");
        // Weight matters only in the pool, so a challenge outside it may have 0.
        Need(!daily.AvailableInPool || daily.Weight > 0, daily, "needs a weight above 0 to be drawn");
        NeedReward(daily, daily.RewardId, Defs.BattlePassChallengeRewardDefs);
        Need(daily.FilterType switch
        {
            BPChallengeFilterType.None => true,
            BPChallengeFilterType.HasShipType => FiltersBy(ChallengeParameter.ShipType),
            BPChallengeFilterType.HasEquipmentSlot => FiltersBy(ChallengeParameter.WeaponType),
            _ => false,
        }, daily, $"no fleet passes the filter {daily.FilterType} with '{daily.FilterParameter}'");

        if (Defs.ShopItemDefDict.GetValueOrDefault(BattlePassModule.SkipChallengeItemId) is not { } skip)
            return;
        // Only rewards in the currency of the skip count, added up over the rows that share the
        // RewardId. At a price of 10, rows of 4 and 5 pass, while 4 and 6 fail because the skip
        // would cost nothing.
        int paidBack = Defs.BattlePassChallengeRewardDefs
            .Where(reward => reward.RewardId == daily.RewardId && reward.RewardItemId == skip.PriceItemId)
            .Sum(reward => reward.RewardCount);
        Need(paidBack < skip.PriceItemCount, daily, "its reward pays for its own skip");

        bool FiltersBy(ChallengeParameter kind) => ChallengeRules.NamesOf(Defs, kind).Contains(daily.FilterParameter);
    }

    static bool SuitsEverybody(BattlePassDailyChallenge daily) =>
        daily is { AvailableInPool: true, FilterType: BPChallengeFilterType.None, MinPlayerLevel: <= 1, Weight: >= 1 };
}
