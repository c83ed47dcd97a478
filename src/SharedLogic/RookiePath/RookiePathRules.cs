using TamberLib.Challenges;
using TamberLib.Defs;

namespace TamberLib.RookiePath;

/// <summary>A stage that cannot be claimed would keep a part of the port closed for ever.</summary>
sealed class RookiePathRules : IDefinitionRules
{
    /// <summary>The lesson on the path names these.</summary>
    const string StageOfLesson = "group_start_to_t2ship";

    static readonly string[] _ChallengesOfLesson = ["quest_0_0", "quest_0_1", "quest_0_3"];

    public void Check(Definitions defs, DefinitionsCheck check)
    {
        foreach (var (place, stage) in defs.RookiePathStageDefs.OrderBy(stage => stage.Index).Index())
        {
            check.Need(stage.Index == place + 1, stage, "stages are numbered from 1 without gaps");
            check.Need(defs.RookiePathChallengeDefs.Exists(challenge => challenge.StageId == stage.Id), stage, "it has no challenges");
            ChallengeRules.NeedReward(check, stage, stage.RewardId, defs.RookiePathRewardDefs);
        }

        foreach (var challenge in defs.RookiePathChallengeDefs)
        {
            check.Follow(challenge, challenge.StageId, defs.RookiePathStageDefDict, out _);
            ChallengeRules.NeedReward(check, challenge, challenge.RewardId, defs.RookiePathRewardDefs);
        }

        foreach (string id in _ChallengesOfLesson)
        {
            check.NeedOfPage(defs.RookiePathChallengeDefDict.GetValueOrDefault(id)?.StageId == StageOfLesson,
                "RookiePathChallenges", $"the lesson on the path needs a challenge '{id}' in the stage '{StageOfLesson}'");
        }
    }
}
