namespace TamberLib.Progress.DailyRewards;

/// <summary>How far a player is through a pool of daily rewards.</summary>
public interface IDailyRewardModuleState
{
    /// <summary>The next reward can be claimed after this time, in UTC ticks.</summary>
    long NextStepTimeOfEnd { get; set; }

    string? CurrentPool { get; set; }

    /// <summary>0 before the first claim.</summary>
    int LastStep { get; set; }
}

/// <inheritdoc/>
[MessagePackObject]
public sealed class DailyRewardModuleState : IDailyRewardModuleState
{
    [Key(0)] public long NextStepTimeOfEnd { get; set; }
    [Key(1)] public string? CurrentPool { get; set; }
    [Key(2)] public int LastStep { get; set; }
}
