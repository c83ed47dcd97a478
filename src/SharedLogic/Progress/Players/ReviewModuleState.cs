namespace TamberLib.Progress.Players;

[MessagePackObject]
public sealed class ReviewModuleState
{
    [Key(0)] public bool ReviewRequestSuspended;

    /// <summary>The player is not asked again until this time, in UTC ticks.</summary>
    [Key(1)] public long ReviewRequestCooldownTimestamp;

    [Key(2)] public int ReviewRating;
}
