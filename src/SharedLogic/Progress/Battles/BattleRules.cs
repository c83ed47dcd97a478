/*
 * Checks that the tables hold what BattleQualityModule and BattleRewardModule look up for each
 * type of battle. Check first goes through the battle types, then through the single rows of the
 * quality, achievement and reward tables.
 */
using TamberLib.Tables.Defs;
using static TamberLib.Progress.Battles.BattleQualityTypeDef;

namespace TamberLib.Progress.Battles;

/// <summary>A battle whose reward cannot be calculated would stop the player's game.</summary>
sealed class BattleRules : DefinitionRules
{
    protected override void Check()
    {
        // The default type is checked even if no reward names it, because a descriptor has it from
        // the start.
        foreach (string type in Defs.BattleRewardDefs.Select(row => row.BattleType).Union([BattleResultDescriptor.DefaultBattleType]))
        {
            // Without a row the battle would pay nothing, and of two rows only the first would be
            // used.
            NeedOfPage(Defs.BattleQualityDefs.Count(row => row.BattleType == type) == 1,
                "BattleQualityConfigs", $"the battle type '{type}' needs exactly one row");
            NeedOfPage(Defs.BattleAchievementDefs.Exists(row => row.BattleType == type),
                "BattleAchievements", $"the battle type '{type}' has no rows");
            // These rows are the fallback for ranks without their own, so a grade can be found for
            // any rank.
            NeedOfPage(Defs.BattleQualityTypeDefs.Exists(row => row.BattleType == type && row.BattleRank == AnyRank),
                "BattleQualityTypes", $"the battle type '{type}' has no rows of rank {AnyRank}");
        }

        foreach (var row in Defs.BattleQualityDefs)
            Need(row.AchievementMaxScore > 0, row, "achievementMaxScore must be above 0");

        HashSet<(string, AchievementType)> scored = [];
        // A second score for the same pair would make ToDictionary throw in
        // BattleQualityModule.Load.
        foreach (var row in Defs.BattleAchievementDefs)
            Need(scored.Add((row.BattleType, row.AchievementType)), row, $"{row.AchievementType} has a score already");

        foreach (var row in Defs.BattleRewardDefs)
        {
            Need(row.Count >= 0, row, "the count must not be negative");
            if (Follow(row, row.ItemId, Defs.InventoryItemDefDict, out var item))
                Need(item.Stackable, row, $"'{item.Id}' does not stack, so it cannot be paid in shares");
        }
    }
}
