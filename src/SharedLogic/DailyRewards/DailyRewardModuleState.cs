using MessagePack;

namespace TamberLib.DailyRewards;

[MessagePackObject]
public sealed class DailyRewardModuleState
{
    /// <summary>When the next reward can be claimed, in UTC ticks.</summary>
    [Key(0)] public long NextStepTimeOfEnd;

    [Key(1)] public string? CurrentPool;
    [Key(2)] public int LastStep;
}
