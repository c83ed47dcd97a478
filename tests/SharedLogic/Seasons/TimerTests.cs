/*
 * Tests the waiting times of daily rewards and rating requests by moving the test player's clock.
 * Each test has a local function that adds a wait to player.Now, runs the command and returns the
 * outcome, so waits add up from call to call.
 */
using TamberLib.Commands;
using TamberLib.DailyRewards;
using TamberLib.Economy;
using TamberLib.Reviews;

namespace TamberLib.Seasons;

public sealed class TimerTests
{
    static readonly TimeSpan _Tick = TimeSpan.FromTicks(1);

    [Fact]
    public void Daily_rewards_come_one_step_at_a_time_however_long_the_player_was_away()
    {
        using var player = new TestPlayer(defs => defs.DailyRewardDefs.RemoveAll(row => row.Step is 3 or 4 or 6));
        var daily = player.Get<DailyRewardModule>();
        var day = TimeSpan.FromHours(22);

        // A wait of exactly 22 hours is too short and one tick more suffices, so the refused try
        // does not restart the wait. Nine times the wait still brings just the next step that
        // exists, 5, and after 7 there is none.
        int[] steps =
            [ClaimAfter(default), ClaimAfter(day), ClaimAfter(_Tick), ClaimAfter(day * 9), ClaimAfter(day * 2), ClaimAfter(day * 2)];

        Assert.Equal([1, 1, 2, 5, 7, 7], steps);
        Assert.Equal(1, player.Count(player.Defs.DailyRewardDefs[^1].ItemId));
        Assert.Equal((player.Now + day).Ticks, daily.NextStepTimeOfEnd);
        Assert.False(daily.CanClaimReward(player.Now + day * 2));

        int ClaimAfter(TimeSpan wait)
        {
            player.Now += wait;
            SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
            return daily.LastStep;
        }
    }

    [Fact]
    public void A_player_is_asked_for_a_rating_seldom_and_never_after_giving_one()
    {
        using var player = new TestPlayer();
        // Exactly 42 hours is still too soon, and the refusal does not restart the wait.
        Assert.Equal([true, false, true], [AskAfter(default), AskAfter(TimeSpan.FromHours(42)), AskAfter(_Tick)]);

        SharedLogicCommand.ReviewModule.SetReviewRating(5);

        Assert.False(AskAfter(TimeSpan.FromDays(100)));
        Assert.Equal(5, player.Get<ReviewModule>().State.ReviewRating);

        bool AskAfter(TimeSpan wait)
        {
            player.Now += wait;
            return SharedLogicCommand.ReviewModule.TryOpenReviewRequest();
        }
    }
}
