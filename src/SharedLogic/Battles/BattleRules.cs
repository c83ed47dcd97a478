/*
 * Makes sure that each battle type with rewards has the quality, achievement and rank rows that go
 * with it, then tests the single rows of those tables. The first loop looks for rows that are
 * missing and so blames a page, while the later ones blame the row itself.
 */
using TamberLib.Defs;
using static TamberLib.Battles.BattleQualityTypeDef;

namespace TamberLib.Battles;

/// <summary>A battle whose reward cannot be reckoned would end the player's run.</summary>
sealed class BattleRules : IDefinitionRules
{
    public void Check(Definitions defs, DefinitionsCheck check)
    {
        // The default battle type is checked even if no reward row names it, and Union drops
        // repeats.
        foreach (string type in defs.BattleRewardDefs.Select(row => row.BattleType).Union([BattleResultDescriptor.DefaultBattleType]))
        {
            check.NeedOfPage(defs.BattleQualityDefs.Count(row => row.BattleType == type) == 1,
                "BattleQualityConfigs", $"the battle type '{type}' needs exactly one row");
            check.NeedOfPage(defs.BattleAchievementDefs.Exists(row => row.BattleType == type),
                "BattleAchievements", $"the battle type '{type}' has no rows");
            check.NeedOfPage(defs.BattleQualityTypeDefs.Exists(row => row.BattleType == type && row.BattleRank == AnyRank),
                "BattleQualityTypes", $"the battle type '{type}' has no rows of rank {AnyRank}");
        }

        foreach (var row in defs.BattleQualityDefs)
            check.Need(row.AchievementMaxScore > 0, row, "achievementMaxScore must be above 0");

        // Add returns false for a pair seen before, so the fault falls on the second row.
        HashSet<(string, AchievementType)> scored = [];
        foreach (var row in defs.BattleAchievementDefs)
            check.Need(scored.Add((row.BattleType, row.AchievementType)), row, $"{row.AchievementType} has a score already");

        foreach (var row in defs.BattleRewardDefs)
        {
            check.Need(row.Count >= 0, row, "the count must not be negative");
            // Follow notes an unknown item itself, so stacking is only tested on an item that was
            // found.
            if (check.Follow(row, row.ItemId, defs.InventoryItemDefDict, out var item))
                check.Need(item.Stackable, row, $"'{item.Id}' does not stack, so it cannot be paid in shares");
        }
    }
}
