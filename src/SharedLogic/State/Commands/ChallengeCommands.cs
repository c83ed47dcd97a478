using TamberLib.Progress.Challenges;
using TamberLib.Progress.RookiePath;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class ChallengeModule
    {
        [SharedCommand]
        public static void AddProgress(ChallengeEvent challengeEventBase) => Send(new ChallengeModule_AddProgress(challengeEventBase));

        [SharedCommand]
        public static void ForceCompleteChallenge(string challengeId, bool silent) =>
            Send(new ChallengeModule_ForceCompleteChallenge(challengeId, silent));
    }

    public static class RookiePathModule
    {
        [SharedCommand]
        public static void TryStartChallenges() => Send(new RookiePathModule_TryStartChallenges());

        [SharedCommand]
        public static bool ClaimChallengeReward(string stageId, string challengeId) =>
            Send(new RookiePathModule_ClaimChallengeReward(stageId, challengeId));

        [SharedCommand]
        public static bool ClaimStageReward(string stageId) => Send(new RookiePathModule_ClaimStageReward(stageId));
    }
}

[MessagePackObject]
public sealed record ChallengeModule_AddProgress([property: Key(1)] ChallengeEvent challengeEventBase) : ICommand<ChallengeModule>
{
    public void Run(ChallengeModule module) => module.AddProgress(challengeEventBase);
}

[MessagePackObject]
public sealed record ChallengeModule_ForceCompleteChallenge([property: Key(1)] string challengeId, [property: Key(2)] bool silent)
    : ICommand<ChallengeModule>
{
    public void Run(ChallengeModule module) => module.ForceCompleteChallenge(challengeId, silent);
}

[MessagePackObject]
public sealed record RookiePathModule_TryStartChallenges : ICommand<RookiePathModule>
{
    public void Run(RookiePathModule module) => module.TryStartChallenges();
}

[MessagePackObject]
public sealed record RookiePathModule_ClaimChallengeReward([property: Key(1)] string stageId, [property: Key(2)] string challengeId)
    : ICommand<RookiePathModule, bool>
{
    public bool Run(RookiePathModule module) => module.ClaimChallengeReward(stageId, challengeId);
}

[MessagePackObject]
public sealed record RookiePathModule_ClaimStageReward([property: Key(1)] string stageId) : ICommand<RookiePathModule, bool>
{
    public bool Run(RookiePathModule module) => module.ClaimStageReward(stageId);
}
