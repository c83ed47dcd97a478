using MessagePack;

namespace TamberLib.Progress.Players;

[MessagePackObject]
public sealed class ReviewModuleState
{
    [Key(0)] public bool ReviewRequestSuspended;

    /// <summary>Until when the player is not asked again, in UTC ticks.</summary>
    [Key(1)] public long ReviewRequestCooldownTimestamp;

    [Key(2)] public int ReviewRating;
}
