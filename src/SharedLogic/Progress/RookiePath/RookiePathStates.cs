namespace TamberLib.Progress.RookiePath;

/// <summary>A newcomer's progress.</summary>
[MessagePackObject]
public sealed class RookiePathModuleState
{
    [Key(0)] public List<RookiePathStageState> Stages = [];
}

/// <summary>One stage, and which of its rewards have been taken.</summary>
[MessagePackObject]
public sealed class RookiePathStageState
{
    [Key(0)] public string StageId = "";
    [Key(1)] public bool Claimed;
    [Key(2)] public List<RookiePathChallengeState> Challenges = [];
}

/// <summary>One challenge of a stage.</summary>
[MessagePackObject]
public sealed class RookiePathChallengeState
{
    [Key(0)] public string Id = "";
    [Key(1)] public bool Claimed;
}
