/*
 * Declares the tables for the battle pass, rookie path, daily rewards and holidays. In a table
 * with a map, each row needs a unique Id that is not null, or OnAfterDeserialize throws; a list
 * without a map skips that check and may repeat an id. Lists keep the order in which rows were
 * added, those of the pages first and those of the sources after.
 */
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Progress.RookiePath;
using TamberLib.Serialization;

namespace TamberLib.Tables.Defs;

// Reasons to come back: seasons, challenges, gifts and holidays. The rows of the yearly holidays are made from their calendar.
public sealed partial class Definitions
{
    [GooglePageRef("BattlePassSeasons")] public readonly List<BattlePassSeasonDef> BattlePassSeasonDefs = [];
    [GooglePageRef("BattlePassSeasons")] public readonly Dictionary<string, BattlePassSeasonDef> BattlePassSeasonDefDict = [];
    [GooglePageRef("BattlePassLevels")] public readonly List<BattlePassLevelDef> BattlePassLevelDefs = [];
    [GooglePageRef("BattlePassRewards")] public readonly List<BattlePassRewardDef> BattlePassRewardDefs = [];
    [GooglePageRef("BattlePassRewards")] public readonly Dictionary<string, BattlePassRewardDef> BattlePassRewardDefDict = [];
    [GooglePageRef("BattlePassChallengeRewards")] public readonly List<BattlePassChallengeRewardDef> BattlePassChallengeRewardDefs = [];
    /// <summary>
    /// This list and its map lack the Def ending of the others, which makes no difference: the list
    /// is found by its type and the map by its row class.
    /// </summary>
    [GooglePageRef("BattlePassDailyChallenges")] public readonly List<BattlePassDailyChallenge> BattlePassDailyChallenges = [];

    [GooglePageRef("BattlePassDailyChallenges")]
    public readonly Dictionary<string, BattlePassDailyChallenge> BattlePassDailyChallengeDict = [];

    [GooglePageRef("RookiePathStages")] public readonly List<RookiePathStageDef> RookiePathStageDefs = [];
    [GooglePageRef("RookiePathStages")] public readonly Dictionary<string, RookiePathStageDef> RookiePathStageDefDict = [];
    [GooglePageRef("RookiePathChallenges")] public readonly List<RookiePathChallengeDef> RookiePathChallengeDefs = [];
    [GooglePageRef("RookiePathChallenges")] public readonly Dictionary<string, RookiePathChallengeDef> RookiePathChallengeDefDict = [];
    [GooglePageRef("RookiePathRewards")] public readonly List<RookiePathRewardDef> RookiePathRewardDefs = [];

    [GooglePageRef("DailyRewards")] public readonly List<DailyRewardDef> DailyRewardDefs = [];

    /// <summary>
    /// A page and a source can both add rows here. They meet in the same map, so an id given by
    /// both makes Load fail, with a message that names the two places.
    /// </summary>
    [GooglePageRef("HolidayEvents")] public readonly List<HolidayEventDef> HolidayEventDefs = [];
    [GooglePageRef("HolidayEvents")] public readonly Dictionary<string, HolidayEventDef> HolidayEventDefDict = [];
    [GooglePageRef("HolidayRewards")] public readonly List<HolidayRewardDef> HolidayRewardDefs = [];
}
