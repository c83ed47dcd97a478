/*
 * Tests the battle pass by sending shared logic commands to a TestPlayer whose clock the test
 * sets, then reading the BattlePassModule. A season changes in two steps: TryToStartSeasonSwitch
 * closes the old one when it is due, and SwitchSeason starts the next, which works only after the
 * first step. Most tests begin with InSeason, which skips the rookie season; GoOnAt moves the
 * clock and simulates a new session. Event handlers run when FireEvents is called, so tests that
 * listen call it before they compare what was heard.
 */
using System.Globalization;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.Players;
using TamberLib.State;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using TamberLib.Trade;
using static TamberLib.Trade.Captain;
using Send = TamberLib.State.Commands.SharedLogicCommand.BattlePassModule;

namespace TamberLib.Progress;

public sealed class BattlePassTests
{
    /// <summary>
    /// Points turn into pass experience as soon as they are given, and vouchers into levels, so
    /// neither remains in the inventory afterwards.
    /// </summary>
    const string Points = "battle_pass_experience", Voucher = "battle_pass_points_small";
    const string Premium = "token_battle_pass", Elite = "token_battle_pass_elite";

    /// <summary>
    /// The rookie season ends on the first of a month, but not on one that is too near. On 20
    /// March, 12 days remain until 1 April and that suffices; on 21 March only 11 remain, so it
    /// runs to 1 May. The December row carries this over the turn of the year.
    /// </summary>
    [Theory]
    [InlineData("2027-03-20", 2, "2027-04-01")]
    [InlineData("2027-03-21", 9, "2027-05-01")]
    [InlineData("2027-12-25", 0, "2028-02-01")]
    public void The_first_season_is_the_rookie_one_however_many_battles_came_before_it(string date, int battles, string end)
    {
        using var player = new TestPlayer { Now = DateTime.Parse(date, CultureInfo.InvariantCulture) };
        for (int battle = 0; battle < battles; battle++)
            SharedLogicCommand.ZephPlayerInfoModule.IncrementPlayersBattles();

        // The order matters: a switch is refused until one has been opened, and an open one cannot
        // be opened again.
        Assert.False(Send.SwitchSeason());
        Assert.True(Send.TryToStartSeasonSwitch());
        Assert.False(Send.TryToStartSeasonSwitch());
        Assert.True(Send.SwitchSeason());

        var pass = player.Get<BattlePassModule>();
        long endTicks = DateTime.Parse(end, CultureInfo.InvariantCulture).Ticks;
        Assert.Equal((BattlePassModule.RookieBPSeasonId, endTicks), (pass.CurrentSeason, pass.SeasonEndTimeSpan));
        Assert.Equal(BattlePassModule.DailyChallengesCount, pass.CurrentDailyChallenges.Count);

        // One tick past the end is the earliest moment that opens the next switch; at the end
        // itself the season still runs.
        player.Now = new DateTime(endTicks + 1);
        Assert.True(Send.TryToStartSeasonSwitch());
        Assert.True(Send.SwitchSeason());
        Assert.Equal(SeasonOf(player.Now), pass.CurrentSeason);
    }

    [Fact]
    public void A_reset_of_the_account_brings_no_second_rookie_season()
    {
        // The flag is set by hand, standing for a player who has already had the rookie season;
        // the reset must carry it over, or the next switch would start that season again.
        using var player = new TestPlayer();
        player.Get<BattlePassModule>().State.RookieBPFinished = true;

        SharedLogicCommand.ClearPlayerStatesModule.ClearPlayerStates();

        Assert.True(player.Get<BattlePassModule>().State.RookieBPFinished);
    }

    [Fact]
    public void A_season_that_has_ended_pays_what_was_earned_and_takes_passes_and_points_with_it()
    {
        using var player = InSeason();
        var pass = player.Get<BattlePassModule>();
        player.Give(Premium);
        // Completed but not claimed, so that the closing of the season has something to pay: its
        // reward is the only source of experience in this test.
        SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(pass.CurrentDailyChallenges[0].Id, silent: true);
        player.Now = new DateTime(pass.SeasonEndTimeSpan);
        Assert.False(Send.TryToStartSeasonSwitch());

        // Read before the switch, because AllCurrentSeasonRewards follows the current season and
        // would list other rewards afterwards.
        string earned = pass.AllCurrentSeasonRewards[0].Id;
        player.Now = player.Now.AddDays(400);
        // Closing pays the finished challenge and removes the challenges, but keeps points and
        // pass, so that level rewards can still be claimed until SwitchSeason clears them.
        Assert.True(Send.TryToStartSeasonSwitch());
        Assert.True(pass.AccumulatedExperience > 0);
        Assert.Empty(player.Get<ChallengeModule>().ChallengesCopy);
        Send.ClaimUnclaimedRewards();
        Assert.True(pass.RewardCollected(earned));

        // The port's timer may replace the dailies while the window that ends the season is open.
        Send.RefreshDailyChallenges(force: false);
        Assert.True(Send.SwitchSeason());

        Assert.Equal((SeasonOf(player.Now), 0, false), (pass.CurrentSeason, pass.AccumulatedExperience, pass.HasPremium));
        Assert.Equal(pass.CurrentSeason, pass.AllCurrentSeasonRewards[0].SeasonId);
        // An exact count shows that the dailies drawn during the closing window were replaced and
        // not left beside those of the new season.
        Assert.Equal(BattlePassModule.DailyChallengesCount, player.Get<ChallengeModule>().ChallengesCopy.Count);
    }

    /// <summary>
    /// The rows move the clock to April, to February and to a March again. SeasonOf goes by month
    /// alone, so the last row yields the same season id although the year differs.
    /// </summary>
    [Theory]
    [InlineData("2027-04-05")]
    [InlineData("2027-02-05")]
    [InlineData("2029-03-10")]
    public void A_clock_that_was_wrong_for_a_while_takes_neither_pass_nor_level(string wrong)
    {
        using var player = InSeason();
        var right = player.Now;
        player.Give(Premium);
        player.Give(Voucher, 12);
        // Claimed before the snapshot, so that the count of collected rewards is above zero and a
        // loss during the detour would show.
        Send.ClaimUnclaimedRewards();
        var before = Held();

        GoOnAt(player, DateTime.Parse(wrong, CultureInfo.InvariantCulture));
        GoOnAt(player, right.AddDays(1));
        Assert.Equal(before, Held());
        Assert.Equal(BattlePassModule.DailyChallengesCount, player.Get<BattlePassModule>().CurrentDailyChallenges.Count);

        (string?, int, int, bool) Held()
        {
            // The module is fetched on each call, since GoOnAt restarts the player in between.
            var pass = player.Get<BattlePassModule>();
            return (pass.CurrentSeason, pass.GetCurrentLvl(), pass.State.CollectedRewards.Count, pass.HasPremium);
        }
    }

    [Fact]
    public void A_season_that_a_wrong_clock_has_only_closed_goes_on_with_new_challenges()
    {
        using var player = InSeason();
        var (right, season) = (player.Now, player.Get<BattlePassModule>().CurrentSeason);
        // Only the first step of the switch is taken here, so the season is closed but not yet
        // replaced when the clock returns.
        player.Now = right.AddMonths(1);
        Assert.True(Send.TryToStartSeasonSwitch());

        GoOnAt(player, right.AddHours(1));
        // Only an hour has passed, yet an unforced refresh succeeds: the closing removed the
        // dailies, so the usual wait does not apply.
        Assert.True(Send.RefreshDailyChallenges(force: false));

        Assert.Equal(season, player.Get<BattlePassModule>().CurrentSeason);
        Assert.Equal(BattlePassModule.DailyChallengesCount, player.Get<BattlePassModule>().CurrentDailyChallenges.Count);
    }

    [Fact]
    public void A_pass_that_was_bought_while_the_clock_was_ahead_counts_at_once_and_again_in_its_month()
    {
        using var player = InSeason();
        var right = player.Now;
        // The purchase falls in April two years ahead. Back in March the pass counts at once, and
        // it counts again in the following April; May and the April a year later get nothing.
        GoOnAt(player, right.AddYears(2).AddMonths(1));
        player.Give(Premium);

        // HasPassAt moves the clock and may switch the season, so the times must be visited in
        // this order; the spread runs the query at once, before the comparison.
        bool[] held = [.. new[] { right, right.AddMonths(1), right.AddMonths(2), right.AddMonths(13) }.Select(HasPassAt)];

        Assert.Equal([true, true, false, false], held);

        bool HasPassAt(DateTime time)
        {
            GoOnAt(player, time);
            return player.Get<BattlePassModule>().HasPremium;
        }
    }

    [Fact]
    public void A_season_that_replaces_another_in_its_month_takes_over_its_passes_and_points()
    {
        using var player = InSeason();
        var pass = player.Get<BattlePassModule>();
        player.Give(Premium);
        player.Give(Voucher, 3);
        var (season, points) = (pass.CurrentSeason, pass.AccumulatedExperience);
        // An id that the definitions do not know. The restart puts the season of the month in its
        // place and keeps pass and points, so no switch is open afterwards.
        pass.State.CurrentSeason = "bp_season_forgotten";

        player.Restart();

        pass = player.Get<BattlePassModule>();
        Assert.False(Send.TryToStartSeasonSwitch());
        Assert.Equal((season, points, true), (pass.CurrentSeason, pass.AccumulatedExperience, pass.HasPremium));
    }

    /// <summary>
    /// Ten vouchers reach level 10. There default_10 is refused with the normal pass and paid with
    /// the elite one, so the pass decides; default_11 lies beyond the level reached, and
    /// ice_patrol_0 does not belong to the season. The second attempt must return false in each
    /// row, whether or not the first one paid.
    /// </summary>
    [Theory]
    [InlineData("default_1", null, true)]
    [InlineData("default_2", null, false)]
    [InlineData("default_2", Premium, true)]
    [InlineData("default_10", Premium, false)]
    [InlineData("default_10", Elite, true)]
    [InlineData("default_11", Premium, false)]
    [InlineData("ice_patrol_0", Premium, false)]
    [InlineData("no such reward", Premium, false)]
    public void A_reward_needs_its_season_its_level_and_its_pass_and_is_paid_once(string rewardId, string? token, bool paid)
    {
        using var player = InSeason();
        player.Give(Voucher, 10);
        if (token is not null)
            player.Give(token);

        Assert.Equal(paid, Send.TakeReward(rewardId, true, false));
        Assert.False(player.Unchanged(() => Send.TakeReward(rewardId, true, false)));
    }

    [Fact]
    public void Vouchers_bring_whole_levels_up_to_the_last_and_pay_rewards_that_need_no_claim()
    {
        using var player = InSeason(defs => defs.BattlePassRewardDefDict["default_7"].AutoClaim = true);
        var pass = player.Get<BattlePassModule>();
        player.Give(Points, 5400);
        // Delivers the events of the first 5400 points before anything subscribes, so the list
        // holds only what the vouchers cause.
        player.FireEvents();
        List<string> heard = [];
        pass.BattlePassLevelChanged.Subscribe((from, to) => heard.Add($"{from}-{to}"));
        pass.BattlePassRewardClaimed.Subscribe((id, byItself) => heard.Add($"{id} {byItself}"));

        // At 5400 points the level is 5. Three vouchers lead to level 8, which begins at 8000, so
        // the 400 points beyond level 5 are not added on top. Each level is announced separately,
        // and default_7 is claimed by itself on the way.
        player.Give(Voucher, 3);
        player.FireEvents();
        Assert.Equal(["5-6", "6-7", "7-8", "default_7 True"], heard);
        Assert.Equal((8000, 1000, 0, 0),
            (pass.AccumulatedExperience, pass.GetXpToNextLevel(), player.Count(Voucher), player.Count(Points)));

        // The largest possible count must stop at the maximum experience instead of overflowing,
        // and no further level remains.
        player.Give(Voucher, int.MaxValue);
        Assert.Equal((pass.MaxBattlePassExperience, 0), (pass.AccumulatedExperience, pass.GetXpToNextLevel()));
    }

    [Fact]
    public void Claiming_everything_books_just_what_has_arrived()
    {
        // The item of default_1 is swapped for one that cannot be paid out. Its reward must
        // therefore stay unbooked, while default_3 and default_5, also free and within five
        // levels, are recorded.
        using var player = InSeason(defs => defs.BattlePassRewardDefDict["default_1"].ItemId = "currency_holiday");
        player.Give(Voucher, 5);

        Send.ClaimUnclaimedRewards();

        Assert.Equal(["default_3", "default_5"], player.Get<BattlePassModule>().State.CollectedRewards);
    }

    [Fact]
    public void Dailies_are_replaced_after_22_hours_even_after_a_forced_change_and_each_is_paid_once()
    {
        using var player = InSeason();
        var pass = player.Get<BattlePassModule>();
        var dailies = pass.CurrentDailyChallenges;
        Assert.False(Send.ClaimChallengeReward(dailies[0].Id));
        // Skipping pays the reward itself, so the claim that follows finds nothing left. The
        // second daily is completed but never claimed, which leaves its payment to the refresh.
        Send.SkipChallenge(dailies[0].Id);
        Assert.False(player.Unchanged(() => Send.ClaimChallengeReward(dailies[0].Id)));
        SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(dailies[1].Id, silent: true);

        // One tick short of 22 hours the unforced refresh is refused. The forced one then succeeds
        // without restarting the wait, so a tick later the unforced one is due as well.
        player.Now += TimeSpan.FromHours(22) - TimeSpan.FromTicks(1);
        Assert.False(Send.RefreshDailyChallenges(force: false));
        Assert.True(Send.RefreshDailyChallenges(force: true));
        player.Now += TimeSpan.FromTicks(1);
        Assert.True(Send.RefreshDailyChallenges(force: false));

        // Expected experience is the sum of the points from the first two dailies; a reward paid
        // twice or forgotten would change the total.
        var rewards = dailies[..2]
            .SelectMany(daily => pass.BattlePassChallengeRewardDict[player.Defs.BattlePassDailyChallengeDict[daily.Id].RewardId]);
        Assert.Equal(rewards.Where(row => row.RewardItemId == Points).Sum(row => row.RewardCount), pass.AccumulatedExperience);
    }

    [Fact]
    public void The_draw_respects_level_fleet_and_weights_and_rolls_no_dice_for_an_empty_group()
    {
        using var player = InSeason(defs => defs.BattlePassDailyChallenges.FindAll(row => row.Group == 1).ForEach(row => row.Weight = 0));
        var pass = player.Get<BattlePassModule>();
        var dice = player.Get<RandomModule>();
        // The seed is restored and as many rolls are made as there are groups with something to
        // draw, one fewer than the dailies. Equal seeds then prove that the emptied group 1 used
        // no roll.
        int seed = dice.State.RandomSeed;
        Send.RefreshDailyChallenges(force: true);
        int seedAfter = dice.State.RandomSeed;
        dice.State.RandomSeed = seed;
        dice.RandomBytes(new byte[BattlePassModule.DailyChallengesCount - 1]);
        Assert.Equal(seedAfter, dice.State.RandomSeed);

        List<BattlePassDailyChallenge> drawn = [];
        pass.NewDailiesStarted.Subscribe(dailies =>
            drawn.AddRange(dailies.Select(daily => player.Defs.BattlePassDailyChallengeDict[daily.Id])));
        for (int day = 0; day < 300; day++)
        {
            // The clock advances by exactly the refresh rate, so each unforced refresh is due and
            // the 300 rounds all draw.
            player.Now += BattlePassModule.DailyChallengesRefreshRate;
            Send.RefreshDailyChallenges(force: false);
        }

        player.FireEvents();

        Assert.All(drawn, daily => Assert.True(daily is { Group: > 1, MinPlayerLevel: 1 }));
        Assert.Equal(["", "Destroyer", "GuidedMissile", "Turret", "UnguidedTorpedo"],
            drawn.Select(daily => daily.FilterParameter).Distinct().Order());
        // Allows between 53 and 67 percent of the 300 days: wide enough for chance, narrow enough
        // to show that the weights count.
        Assert.InRange(drawn.Count(daily => daily.Id == "daily_wins_2"), 160, 200);
    }

    [Fact]
    public void A_paid_refresh_brings_back_only_a_challenge_without_an_alternative()
    {
        using var player = InSeason();
        for (int refresh = 0; refresh < 20; refresh++)
        {
            var replaced = Dailies();
            Send.RefreshDailyChallenges(force: true);
            // Everything that can be exchanged must differ from the set just replaced;
            // daily_steady_2 returns each time because its draw offers no other choice.
            Assert.Equal(["daily_steady_2"], Dailies().Intersect(replaced));
        }

        List<string> Dailies() => player.Get<BattlePassModule>().CurrentDailyChallenges.ConvertAll(daily => daily.Id);
    }

    /// <summary>
    /// Sets the clock before the restart, so that loading already sees the new time, then logs in
    /// and completes a season switch only if one is due. Modules fetched earlier must be fetched
    /// again afterwards.
    /// </summary>
    static void GoOnAt(TestPlayer player, DateTime time)
    {
        player.Now = time;
        player.Restart();
        SharedLogicCommand.PlayerInfoModule.LogIn(DevicePlatformType.Android);
        if (Send.TryToStartSeasonSwitch())
            Send.SwitchSeason();
    }

    /// <summary>A player in the season of March, after the rookie season.</summary>
    static string SeasonOf(DateTime day) => TestPlayer.ShippedDefinitions.BattlePassSeasonDefs.Find(row => row.MonthNumber == day.Month)!.Id;

    /// <summary>
    /// With the rookie season marked as finished, the switch leads straight to the season of the
    /// month. Set-up events are delivered before returning, so later subscribers hear only what the
    /// test does. The caller disposes the player.
    /// </summary>
    static TestPlayer InSeason(Action<Definitions>? change = null)
    {
        var player = new TestPlayer(change);
        SharedLogicCommand.StartShipModule.AddStartShip(Tarrick);
        player.Get<BattlePassModule>().State.RookieBPFinished = true;
        Send.TryToStartSeasonSwitch();
        Send.SwitchSeason();
        player.FireEvents();
        return player;
    }
}
