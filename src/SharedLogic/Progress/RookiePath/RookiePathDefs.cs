using TamberLib.Progress.Challenges;

namespace TamberLib.Progress.RookiePath;

public sealed class RookiePathStageDef
{
    public string Id = "";

    /// <summary>The stage's place on the path, from 1.</summary>
    public int Index;

    /// <summary>The reward that is paid once the rewards of all its challenges are taken.</summary>
    public string RewardId = "";
}

public sealed class RookiePathChallengeDef : ChallengeDef
{
    public string StageId = "";

    /// <summary>The challenge's place in the stage.</summary>
    public int Index;
}

/// <summary>One item of the reward of a challenge or a stage.</summary>
public sealed class RookiePathRewardDef : ChallengeRewardDef;

/// <summary>A stage with its challenges in their order.</summary>
public sealed record RookiePathStage(string Id, IReadOnlyList<RookiePathChallengeDef> Challenges);
