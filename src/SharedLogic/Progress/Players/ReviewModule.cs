using TamberLib.State.Commands;

namespace TamberLib.Progress.Players;

/// <summary>Says when the player may be asked to rate the game: seldom, and never again after a rating.</summary>
public sealed class ReviewModule(ISharedLogic logic) : SharedLogicModule<ReviewModuleState>(logic)
{
    static readonly TimeSpan _ReviewRequestCooldown = TimeSpan.FromHours(42);

    public bool CheckAvailability(DateTime timestamp) =>
        !State.ReviewRequestSuspended && State.ReviewRequestCooldownTimestamp < timestamp.Ticks;

    public void SuspendRequests() => State.ReviewRequestSuspended = true;

    /// <summary>True when the game may ask now, which also starts the wait until the next time.</summary>
    [SharedCommand]
    public bool TryOpenReviewRequest()
    {
        if (!CheckAvailability(CommandTimestamp))
            return false;
        State.ReviewRequestCooldownTimestamp = (CommandTimestamp + _ReviewRequestCooldown).Ticks;
        return true;
    }

    [SharedCommand]
    public void ForceSuspendRequests() => SuspendRequests();

    [SharedCommand]
    public void SetReviewRating(int rating)
    {
        State.ReviewRating = rating;
        SuspendRequests();
    }
}
