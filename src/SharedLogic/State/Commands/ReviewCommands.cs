/*
 * Sends the commands for asking the player for a review and for storing the rating, each through a
 * record whose Run calls ReviewModule.
 */
using TamberLib.Progress.Players;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class ReviewModule
    {
        /// <summary>
        /// When commands are no longer accepted, the result is the default, false, so no request
        /// should be opened.
        /// </summary>
        [SharedCommand]
        public static bool TryOpenReviewRequest() => Send(new ReviewModule_TryOpenReviewRequest());

        [SharedCommand]
        public static void ForceSuspendRequests() => Send(new ReviewModule_ForceSuspendRequests());

        /// <summary>
        /// The rating is passed on as given; no range is checked here.
        /// </summary>
        [SharedCommand]
        public static void SetReviewRating(int rating) => Send(new ReviewModule_SetReviewRating(rating));
    }
}

[MessagePackObject]
public sealed record ReviewModule_TryOpenReviewRequest : ICommand<ReviewModule, bool>
{
    public bool Run(ReviewModule module) => module.TryOpenReviewRequest();
}

[MessagePackObject]
public sealed record ReviewModule_ForceSuspendRequests : ICommand<ReviewModule>
{
    public void Run(ReviewModule module) => module.ForceSuspendRequests();
}

[MessagePackObject]
public sealed record ReviewModule_SetReviewRating([property: Key(1)] int rating) : ICommand<ReviewModule>
{
    public void Run(ReviewModule module) => module.SetReviewRating(rating);
}
