/*
 * Declares the tables for configs, player levels, bot names and battles, each tying a page to a
 * row class. ReadPage picks tables by the page name, while Apply and ToPackage use the name of the
 * row class.
 */
using TamberLib.Progress.Battles;
using TamberLib.Progress.Players;
using TamberLib.Serialization;

namespace TamberLib.Tables.Defs;

// The account and the rewards of battles.
public sealed partial class Definitions
{
    [GooglePageRef("Configs")] public readonly List<ConfigDef> ConfigDefs = [];

    [GooglePageRef("PlayerLevels")] public readonly List<PlayerLevelDef> PlayerLevelDefs = [];
    /// <summary>
    /// The row's Id must be a string: for another type IdOf gives null, and filling the map throws.
    /// </summary>
    [GooglePageRef("PlayerLevels")] public readonly Dictionary<string, PlayerLevelDef> PlayerLevelDefDict = [];

    [GooglePageRef("NicknameSources")] public readonly List<NicknamesGenerationDef> NicknamesGenerationDefs = [];
    /// <summary>
    /// Read from BotNames.json, but found in a backend package under the key BotNicknameDef.
    /// </summary>
    [GooglePageRef("BotNames")] public readonly List<BotNicknameDef> BotNicknameDefs = [];

    [GooglePageRef("BattleQualityConfigs")] public readonly List<BattleQualityDef> BattleQualityDefs = [];
    [GooglePageRef("BattleAchievements")] public readonly List<BattleAchievementDef> BattleAchievementDefs = [];
    [GooglePageRef("BattleQualityTypes")] public readonly List<BattleQualityTypeDef> BattleQualityTypeDefs = [];
    [GooglePageRef("BattleRewards")] public readonly List<BattleRewardDef> BattleRewardDefs = [];
    [GooglePageRef("BattleRewards")] public readonly Dictionary<string, BattleRewardDef> BattleRewardDefDict = [];
}
