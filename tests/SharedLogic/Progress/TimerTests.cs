/*
 * Checks the waits that the modules keep as points in time: daily rewards, challenges, season,
 * roulette, shops and the request for a rating. Each test moves player.Now by hand, often to the
 * exact end of a wait and then one tick further, because a wait ends only after its full period.
 * Two tests set the clock back and log in again, since LogIn is the command after which the stored
 * times must fit the clock.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade;
using TamberLib.Trade.Roulettes;
using TamberLib.Trade.Shop;

namespace TamberLib.Progress;

public sealed class TimerTests
{
    static readonly TimeSpan _Tick = TimeSpan.FromTicks(1);

    [Fact]
    public void Daily_rewards_come_one_step_at_a_time_however_long_the_player_was_away()
    {
        // Leaves gaps in the steps, so that the test also shows the claim going on to the next
        // step that exists.
        using var player = new TestPlayer(defs => defs.DailyRewardDefs.RemoveAll(row => row.Step is 3 or 4 or 6));
        var daily = player.Get<DailyRewardModule>();
        var day = TimeSpan.FromHours(22);

        int[] steps =
            [ClaimAfter(default), ClaimAfter(day), ClaimAfter(_Tick), ClaimAfter(day * 9), ClaimAfter(day * 2), ClaimAfter(day * 2)];

        // Exactly 22 hours are too short and one tick more is enough. Nine periods away still
        // bring a single step, from 2 to 5 because 3 and 4 are missing. After step 7 the number
        // stays.
        Assert.Equal([1, 1, 2, 5, 7, 7], steps);
        Assert.Equal(1, player.Count(player.Defs.DailyRewardDefs[^1].ItemId));
        // The try after the last step pays nothing more, yet the next time lies a full period
        // after that try.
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
    public void After_a_year_with_a_clock_that_ran_ahead_no_wait_is_longer_than_its_period_and_nothing_is_lost()
    {
        using var player = new TestPlayer();
        var right = player.Now;
        player.Now = right.AddYears(1);
        LogIn();
        SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
        SharedLogicCommand.BattlePassModule.TryToStartSeasonSwitch();
        SharedLogicCommand.BattlePassModule.SwitchSeason();
        SharedLogicCommand.DropRouletteModule.RefreshDropRoulette();
        SharedLogicCommand.RotatableShopModule.TryFreeRotate();
        SharedLogicCommand.ZephShopModule.TryFreeRotateShop();
        player.Get<InventoryModule>().AddItems([new(ItemConstants.TokenBattlePassId, 1), new(CurrencyConstants.NormalRouletteKeyId, 5)]);

        // The timers above were all set a year ahead. The only command between this line and the
        // checks is LogIn, so it has to bring them back within their periods, and must not take
        // the pass or the keys with it.
        player.Now = right;
        LogIn();
        AssertWithin(22, player.Get<DailyRewardModule>().NextStepTimeOfEnd);
        AssertWithin(22, player.Get<BattlePassModule>().NextDailyChallengesRefreshTicks);
        AssertWithin(24 * 62, player.Get<BattlePassModule>().SeasonEndTimeSpan);
        AssertWithin(24 * 21, player.Get<DropRouletteModule>().EndTimestamp);
        AssertWithin(23, player.Get<RotatableShopModule>().NextRotation);
        AssertWithin(23, player.Get<ZephShopModule>().NextCurrencyShopRotation);
        Assert.True(player.Get<BattlePassModule>().HasPremium);
        Assert.Equal(5, player.Get<DropRouletteModule>().CountNormalRouletteKey);

        // The lower limit of 0.1 hours, or 6 minutes, makes sure that a wait was shortened and not
        // simply ended.
        void AssertWithin(int hours, long ticks) => Assert.InRange((new DateTime(ticks) - right).TotalHours, 0.1, hours);
    }

    /// <summary>Without its battery a clock shows a day long past, until the network sets it.</summary>
    [Fact]
    public void A_clock_that_has_lost_its_battery_does_not_shorten_the_season()
    {
        using var player = new TestPlayer();
        SharedLogicCommand.BattlePassModule.TryToStartSeasonSwitch();
        SharedLogicCommand.BattlePassModule.SwitchSeason();
        long seasonEnd = player.Get<BattlePassModule>().SeasonEndTimeSpan;

        // Here the season's end lies decades ahead of the clock, much further than in the test
        // above, and must stay as it is.
        player.Now = new DateTime(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        LogIn();
        Assert.Equal(seasonEnd, player.Get<BattlePassModule>().SeasonEndTimeSpan);
    }

    [Fact]
    public void A_player_is_rarely_asked_for_a_rating_and_never_after_giving_one()
    {
        using var player = new TestPlayer();
        // A new request needs more than 42 hours since the last one: at exactly 42 it is refused,
        // one tick later it opens.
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

    static void LogIn() => SharedLogicCommand.PlayerInfoModule.LogIn(DevicePlatformType.Android);
}
