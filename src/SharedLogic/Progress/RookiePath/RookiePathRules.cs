/*
 * Checks the definitions of stages, challenges and rewards against one another. Stages come first,
 * then the challenges that refer to them, and last the challenges that TutorialModule relies on.
 */
using TamberLib.Progress.Players;
using TamberLib.Tables.Defs;

namespace TamberLib.Progress.RookiePath;

/// <summary>A stage that cannot be claimed would keep a part of the port locked for ever.</summary>
sealed class RookiePathRules : DefinitionRules
{
    static readonly string[] _ChallengesOfLesson = [.. TutorialModule.RewardChallenges, TutorialModule.BuyShipChallenge];

    protected override void Check()
    {
        // The position counts from 0 after sorting, so the indexes 1, 2, 2 fail at the third
        // stage, where 3 is expected.
        foreach (var (place, stage) in Defs.RookiePathStageDefs.OrderBy(stage => stage.Index).Index())
        {
            Need(stage.Index == place + 1, stage, "stages are numbered from 1 without gaps");
            Need(Defs.RookiePathChallengeDefs.Exists(challenge => challenge.StageId == stage.Id), stage, "it has no challenges");
            NeedReward(stage, stage.RewardId, Defs.RookiePathRewardDefs);
        }

        foreach (var challenge in Defs.RookiePathChallengeDefs)
        {
            Follow(challenge, challenge.StageId, Defs.RookiePathStageDefDict, out _);
            NeedReward(challenge, challenge.RewardId, Defs.RookiePathRewardDefs);
        }

        foreach (string id in _ChallengesOfLesson)
        {
            // An unknown id gives null here, so a missing challenge fails the same check as one in
            // the wrong stage.
            NeedOfPage(Defs.RookiePathChallengeDefDict.GetValueOrDefault(id)?.StageId == TutorialModule.StageOfLesson,
                "RookiePathChallenges", $"the lesson on the path needs a challenge '{id}' in the stage '{TutorialModule.StageOfLesson}'");
        }
    }
}
