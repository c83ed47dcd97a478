namespace TamberLib.Progress.Challenges;

/// <summary>Reports an action of the player. It says only what happened; the definitions decide which challenges that advances.</summary>
[MessagePackObject]
public sealed class ChallengeEvent
{
    [Key(0)] public ChallengeType ChallengeType;
    [Key(1)] public int Amount;
    [Key(2)] public Dictionary<ChallengeParameter, string>? Parameters;

    /// <summary>Resets the matching challenges to 0.</summary>
    [Key(3)] public bool Reset;

    /// <summary>Announces only the completion, not the progress.</summary>
    [Key(4)] public bool Silent;

    public override string ToString() =>
        $"ChallengeType {ChallengeType} Amount {Amount} Parameters {string.Join(", ", Parameters ?? [])} Reset {Reset}";
}
