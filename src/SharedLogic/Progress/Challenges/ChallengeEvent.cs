using MessagePack;

namespace TamberLib.Progress.Challenges;

/// <summary>The report of a deed. It says what happened; which challenges that advances is for their definitions to say.</summary>
[MessagePackObject]
public sealed class ChallengeEvent
{
    [Key(0)] public ChallengeType ChallengeType;
    [Key(1)] public int Amount;
    [Key(2)] public Dictionary<ChallengeParameter, string>? Parameters;

    /// <summary>Puts the matching challenges back to 0.</summary>
    [Key(3)] public bool Reset;

    /// <summary>Only a completion is announced, not the progress.</summary>
    [Key(4)] public bool Silent;

    public override string ToString() =>
        $"ChallengeType {ChallengeType} Amount {Amount} Parameters {string.Join(", ", Parameters ?? [])} Reset {Reset}";
}
