namespace TamberLib.Progress.Challenges;

[MessagePackObject]
public sealed class ChallengeModuleState
{
    [Key(0)] public SortedMap<ChallengeState> ChallengesStates { get; init; } = [];
}

/// <summary>How far the player is with one challenge.</summary>
[MessagePackObject]
public sealed class ChallengeState
{
    [Key(0)] public string? Id;
    [Key(1)] public int Progress;
    [Key(2)] public bool Completed;
}
