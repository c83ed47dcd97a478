/*
 * Tests which offers fill the player's slots, when they leave and which conditions hold them back.
 * Most tests build a player through With and Offer, which swap the shipped offers for a few small
 * ones and two slots, then move the clock with Later and compare the text from Shown. Others run
 * the shipped offers over simulated days or years. Time passes only when a test changes
 * player.Now, and slots are updated only by commands, so the order of clock steps and commands
 * decides each result.
 */
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.Players;
using TamberLib.Progress.RookiePath;
using TamberLib.State;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Tables.Conditions;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Offers;
using static TamberLib.Trade.Captain;
using OfferCommands = TamberLib.State.Commands.SharedLogicCommand.BaseOffersModule;

namespace TamberLib.Trade;

public sealed class OfferTests
{
    /// <summary>
    /// Both are in seconds: an offer lasts an hour and then rests for ten minutes.
    /// </summary>
    const int Lifetime = 3600, Cooldown = 600;

    /// <summary>
    /// The rows also fix how odd input is read. An empty test name is met and an unknown one is
    /// not; "many" in place of a number leaves the level test met; spaces around the 1 do no harm.
    /// The two slashed dates swap the same numbers and get opposite answers, so the order of day
    /// and month matters.
    /// </summary>
    [Theory]
    [InlineData("", "", true)]
    [InlineData("NoSuchTest", "", false)]
    [InlineData("PlayerLevelMoreThan", "many", true)]
    [InlineData("PlayerLevelEquals", " 1 ", true)]
    [InlineData("CurrentDateMoreThan", "10/3/2027", true)]
    [InlineData("CurrentDateMoreThan", "3/10/2027", false)]
    [InlineData("CurrentDateMoreThan", "2099-01-01", true)]
    [InlineData("BattlePassNotPurchased", "", true)]
    [InlineData("IsBattlePassSeasonActive", "", false)]
    [InlineData("IapPackNotPurchasedLastDays", "gold_1, 7", true)]
    [InlineData("IapPackPurchasedLastDays", "gold_1, 7", false)]
    [InlineData("HasItem", "currency_ soft", true)]
    [InlineData("HasItemWithMaxLevel", "currency_soft", false)]
    [InlineData("DropRouletteHasSeason", "", false)]
    [InlineData("DropRouletteClaimedNormalReward", "FALSE", false)]
    [InlineData("DropRouletteNormalRollLessThan", "5", false)]
    [InlineData("DaysTillDropRouletteEndsMoreThan", "0", false)]
    [InlineData("CheckCDEFGroup", "E", true)]
    public void A_test_reads_its_arguments_and_a_new_player_s_state(string test, string argument, bool met)
    {
        using var player = new TestPlayer();
        OfferCommands.RefreshOffers();

        Assert.Equal(met, player.Get<ConditionsModule>().IsConditionMet(test, argument));
    }

    /// <summary>T holds, F does not, and ! would throw if it were run.</summary>
    [Theory]
    [InlineData("T && F || T", true)]
    [InlineData("T || F && F", false)]
    [InlineData("F && !", false)]
    [InlineData("T || !", true)]
    [InlineData("T && !", null)]
    [InlineData("F AND T", null)]
    public void Rows_are_joined_from_left_to_right_and_skipped_when_they_cannot_matter(string text, bool? met)
    {
        using var player = new TestPlayer();
        // Each row carries the operator that follows it, and the last has none: "T && F || T"
        // becomes the rows (T, &&), (F, ||) and (T). A new player is at level 1, so argument 1
        // holds and 2 does not.
        var rows = text.Split(' ').Chunk(2).Select(words => new ConditionDef
        {
            Condition = "PlayerLevelEquals",
            Argument = words[0] switch { "T" => "1", "F" => "2", _ => "1,2" },
            Operator = words.ElementAtOrDefault(1) ?? "",
        });
        bool Check() => player.Get<ConditionsModule>().CheckCondition([.. rows]);

        // "T || F && F" is read as (T || F) && F and so is false, though C# precedence would make
        // it true. Null stands for an exception, which comes from a row that had to be run or from
        // the unknown operator AND.
        if (met is null)
            Assert.Throws<InvalidOperationException>(() => Check());
        else
            Assert.Equal(met, Check());
    }

    [Fact]
    public void A_condition_that_asks_itself_is_not_met()
    {
        // The only row of the condition checks the condition itself, so the check must notice the
        // loop and answer false instead of recursing until the stack overflows.
        using var player = new TestPlayer(defs =>
            defs.ConditionDefs.Add(new() { ConditionId = "loop", Condition = "CheckCondition", Argument = "loop" }));

        Assert.False(player.Get<ConditionsModule>().CheckCondition("loop"));
    }

    [Fact]
    public void Each_slot_takes_the_best_offer_of_its_range_and_a_full_shelf_draws_nothing()
    {
        // "good" and "best" both fit the high slot, where 80 beats 60; "small" at 20 fits only the
        // low one.
        using var player = With(Offer("good", 60), Offer("best", 80), Offer("small", 20));
        OfferCommands.RefreshOffers();
        // Read after the first refresh, which may draw. The second finds both slots filled and
        // must leave the seed alone, or needless refreshes would change later random results.
        int seed = player.Get<RandomModule>().State.RandomSeed;

        OfferCommands.RefreshOffers();

        Assert.Equal("best small", Shown(player));
        Assert.Equal(seed, player.Get<RandomModule>().State.RandomSeed);
    }

    [Fact]
    public void A_group_shows_one_offer_and_rests_after_a_purchase()
    {
        // "small" would fit the empty low slot, but the group allows a single offer at a time.
        using var player = With(Offer("big", 80, group: "group"), Offer("small", 20, group: "group"));
        OfferCommands.RefreshOffers();
        Assert.Equal("big -", Shown(player));

        Later(player, 1);
        SharedLogicCommand.ShopModule.PurchaseItem("big");
        // A bought offer is no longer active, yet it keeps its slot while its own cooldown runs.
        Assert.Equal("big -", Shown(player));
        Assert.False(player.Get<ZephOffersModule>().GetOfferActive("big"));

        // Counted from the purchase, the offer holds its slot at 599 seconds and leaves it at 600.
        // The group rests for 1200, so "small" cannot step in at 600, and "big" returns only after
        // another 600.
        Assert.Equal("big -", Later(player, Cooldown - 1));
        Assert.Equal("- -", Later(player, 1));
        Assert.Equal("big -", Later(player, Cooldown));
    }

    [Theory]
    [InlineData("offer_season_pass")]
    [InlineData("offer_season_pass_elite")]
    public void After_either_pass_of_the_season_s_offer_is_bought_the_offer_ends(string pack)
    {
        const string Offer = "offer_season_pass";
        using var player = new TestPlayer();
        var offers = player.Get<ZephOffersModule>();
        // Places the offer in the first slot by hand with its start set to now, so the test does
        // not depend on the offer's condition or on a draw.
        offers.State.CurrentOffers[0].OfferId = Offer;
        offers.State.OffersStates[Offer].LastOfferStartTimeTicks = player.Now.Ticks;
        player.Now = player.Now.AddMinutes(1);

        SharedLogicCommand.IAPShopModule.PurchaseIAP(pack, "zeph." + pack, receipt: null);

        // Buying the elite pack must also count as a purchase of offer_season_pass, although its
        // pack id differs.
        Assert.Equal((1, false), (offers.GetOfferPurchaseCount(Offer), offers.GetOfferActive(Offer)));
    }

    [Fact]
    public void The_timers_free_a_slot_only_when_they_have_really_run_out()
    {
        // The condition lets "once" be shown a single time, so "next" can have the high slot after
        // it.
        using var player = With(Offer("once", 80, "OfferShowCountLessThan", "once, 1"), Offer("next", 60));
        OfferCommands.RefreshOffers();
        // One tick short of the lifetime, so the call for "once" comes too early and must be
        // ignored. An id that no offer has must change nothing either.
        player.Now += TimeSpan.FromSeconds(Lifetime) - TimeSpan.FromTicks(1);
        OfferCommands.OfferLifetimeTimerExpired("once");
        OfferCommands.OfferLifetimeTimerExpired("none");
        Assert.Equal("once -", Shown(player));

        // The lifetime is now over, but a refresh alone leaves the ended offer in its slot. The
        // cooldown call that follows is too early and is ignored as well.
        Assert.Equal("once -", Later(player, 1));
        OfferCommands.OfferCooldownTimerExpired("once");
        Assert.Equal("once -", Shown(player));
        // With the whole cooldown added, the same call is accepted, frees the slot and lets "next"
        // in.
        player.Now += TimeSpan.FromSeconds(Cooldown);
        OfferCommands.OfferCooldownTimerExpired("once");
        Assert.Equal("next -", Shown(player));

        // This time the lifetime call comes exactly on time and empties the slot without waiting
        // for the cooldown. "next" itself must still rest: it is absent after 599 seconds and back
        // after 600.
        player.Now += TimeSpan.FromSeconds(Lifetime);
        OfferCommands.OfferLifetimeTimerExpired("next");
        Assert.Equal("- -", Later(player, Cooldown - 1));
        Assert.Equal("next -", Later(player, 1));
    }

    [Fact]
    public void A_trigger_counts_for_one_refresh_and_a_ship_that_the_player_has_is_not_offered()
    {
        using var player = With(Offer(Tarrick, 80, "CheckTrigger", Triggers.EnterPortTrigger));
        Assert.Equal("- -", Later(player, 0));

        // AddTrigger refreshes the offers itself, as the ship appears without a call to Later.
        // After the purge the next refresh finds no trigger left, however long the time given
        // here.
        OfferCommands.AddTrigger(Triggers.EnterPortTrigger, long.MaxValue);
        Assert.Equal($"{Tarrick} -", Shown(player));
        OfferCommands.PurgeOffer(Tarrick);
        Assert.Equal("- -", Later(player, 0));

        OfferCommands.AddTrigger(Triggers.EnterPortTrigger, 0);
        // Owning the ship is enough to keep it out of the slots, without a refresh asked for by
        // the test.
        player.Give(Tarrick);
        Assert.Equal("- -", Shown(player));
    }

    [Fact]
    public void The_ship_that_a_holiday_still_gives_is_not_sold_meanwhile_but_its_gun_is()
    {
        const string Prize = "pawn_ship_cruiser_halvgard", GunOfHoliday = "weapon_cannon_l_bastrel";
        using var player = With(Offer(Prize, 80, "OfferShowCountLessThan", Prize + ", 1"), Offer(GunOfHoliday, 20));
        player.Now = new DateTime(2027, 5, 17, 23, 30, 0, DateTimeKind.Utc);
        Assert.Equal($"{Prize} {GunOfHoliday}", Later(player, 0));

        // Moves from 23:30 to 00:15 on the next UTC day, 18 May, when the event has to be started
        // by its command. From then on the prize is held back while the gun stays.
        player.Now = player.Now.AddMinutes(45);
        SharedLogicCommand.HolidayEventModule.UpgradeForCurrentEvent();
        Assert.Equal($"- {GunOfHoliday}", Later(player, 0));

        // On 3 June the prize is sold again. Only the first slot matters here, hence StartsWith.
        player.Now = player.Now.AddDays(16);
        Assert.StartsWith(Prize, Later(player, 0));
    }

    [Theory]
    [InlineData(15, true)]
    [InlineData(17, false)]
    public void Keys_are_offered_only_while_there_is_time_left_to_use_them(int daysIntoSeason, bool offered)
    {
        using var player = new TestPlayer();
        SharedLogicCommand.RookiePathModule.TryStartChallenges();
        // Writes the finished rookie path straight into the state rather than playing through it.
        player.Get<RookiePathModule>().State.Stages.ForEach(stage => stage.Claimed = true);
        SharedLogicCommand.DropRouletteModule.RefreshDropRoulette();

        Later(player, (int)TimeSpan.FromDays(daysIntoSeason).TotalSeconds);

        // Asks the condition directly, because in the slots other offers could win the place and
        // hide the answer.
        Assert.Equal(offered, player.Get<ConditionsModule>().CheckCondition("offer_harbour_keys"));
    }

    [Fact]
    public void A_ship_that_the_held_pass_or_the_daily_gifts_still_bring_is_not_sold_meanwhile()
    {
        const string OfPass = "pawn_ship_cruiser_halvgard", OfLastDay = "pawn_ship_wingship_alcyrane";
        using var player = With(Offer(OfPass, 80), Offer(OfLastDay, 20));
        player.Now = new DateTime(2027, 1, 10, 12, 0, 0, DateTimeKind.Utc);
        // The rookie pass has to count as finished before the two commands below move the player
        // into a season.
        player.Get<BattlePassModule>().State.RookieBPFinished = true;
        SharedLogicCommand.BattlePassModule.TryToStartSeasonSwitch();
        SharedLogicCommand.BattlePassModule.SwitchSeason();
        // Without the pass its ship may be sold, but the ship of the last daily gift is still to
        // come and is held back.
        Assert.Equal($"{OfPass} -", Later(player, 0));

        // Holding the token means that the pass will bring its ship, so now both slots are empty.
        player.Give(ItemConstants.TokenBattlePassId);
        Assert.Equal("- -", Shown(player));

        // Marks the last gift as taken, and the month that follows brings a new season. Neither
        // source will now bring its ship, so both are sold.
        player.Get<DailyRewardModule>().State.LastStep = player.Defs.DailyRewardDefs.Max(gift => gift.Step);
        player.Now = player.Now.AddMonths(1);
        SharedLogicCommand.BattlePassModule.TryToStartSeasonSwitch();
        SharedLogicCommand.BattlePassModule.SwitchSeason();
        Assert.Equal($"{OfPass} {OfLastDay}", Later(player, 0));
    }

    /// <summary>The paces are about those of players with two battles a day and with ten, who rise more slowly as they go on.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void However_fast_players_rise_they_see_every_milestone_once_the_port_shows_offers(int pace)
    {
        using var player = new TestPlayer();
        var offers = player.Get<ZephOffersModule>();
        var milestones = player.Defs.OfferDefs.FindAll(offer => offer.Featured).ConvertAll(offer => offer.Id);
        SharedLogicCommand.RookiePathModule.TryStartChallenges();
        // Before the rookie path is finished, entering the port must not bring up a milestone; the
        // counts of 0 check this.
        EnterPort(level: 7);
        Assert.All(milestones, offer => Assert.Equal(0, offers.GetOfferGenerateCount(offer)));

        player.Get<RookiePathModule>().State.Stages.ForEach(stage => stage.Claimed = true);
        // Makes 400 visits to the port, six hours apart, over 100 days.
        for (double day = 0; day < 100; day += 0.25)
        {
            player.Now = player.Now.AddHours(6);
            // The square root slows the rise: at pace 2 a player is at level 18 on day 25 and 27
            // at the end, at pace 4 at 28 and 47.
            EnterPort(level: 8 + (int)(pace * Math.Sqrt(day)));
        }

        Assert.All(milestones, offer => Assert.Equal(1, offers.GetOfferGenerateCount(offer)));

        // Sets the level before the trigger, since the trigger refreshes the offers and their
        // conditions may read the level.
        void EnterPort(int level)
        {
            player.Get<AccountExperienceModule>().State.CurrentLevel = level;
            OfferCommands.AddTrigger(Triggers.EnterPortTrigger, 3600);
        }
    }

    [Fact]
    public void For_twenty_years_the_shop_has_offers_and_the_port_features_each_only_once()
    {
        using var player = new TestPlayer();
        var offers = player.Get<ZephOffersModule>();
        var account = player.Get<AccountExperienceModule>().State;
        // Runs 1060 weeks, a little over twenty years, and reaches the top level of 50 in the
        // fiftieth.
        for (int week = 0; week < 20 * 53; week++)
        {
            player.Now += TimeSpan.FromDays(7);
            account.CurrentLevel = Math.Min(50, 1 + week);
            // Reports the end of each shown offer, as a refresh alone would leave it in its slot.
            // OfType drops the nulls of empty slots.
            foreach (string offerId in offers.OffersSlotsCopy.Select(slot => slot.OfferId).OfType<string>())
                OfferCommands.OfferLifetimeTimerExpired(offerId);
            OfferCommands.AddTrigger(Triggers.EnterPortTrigger, 3600);
            Assert.Contains(offers.OffersSlotsCopy, slot => offers.GetOfferActive(slot.OfferId ?? ""));
        }

        // Exactly 1 rules out both a featured offer that never appears and one that comes back.
        Assert.All(player.Defs.OfferDefs.Where(offer => offer.Featured), offer => Assert.Equal(1, offers.GetOfferGenerateCount(offer.Id)));
    }

    /// <summary>
    /// Lists the slots in order with "-" for an empty one, so "big -" means that only the high slot
    /// is filled. It reads without refreshing.
    /// </summary>
    static string Shown(TestPlayer player) =>
        string.Join(' ', player.Get<ZephOffersModule>().OffersSlotsCopy.Select(slot => slot.OfferId ?? "-"));

    static string Later(TestPlayer player, int seconds)
    {
        player.Now += TimeSpan.FromSeconds(seconds);
        OfferCommands.RefreshOffers();
        return Shown(player);
    }

    /// <summary>
    /// Returns an edit for With to run later. One id names the offer, its condition, its content
    /// and its shop item, and an id that the shop already sells keeps its own pack. With no test
    /// given, the condition row is always met.
    /// </summary>
    static Action<Definitions> Offer(string id, int priority, string test = "", string argument = "", string group = "") => defs =>
    {
        defs.OfferDefs.Add(
            new() { Id = id, Priority = priority, GroupId = group, ConditionId = id, Lifetime = Lifetime, Cooldown = Cooldown });
        defs.ConditionDefs.Add(new() { ConditionId = id, Condition = test, Argument = argument });
        defs.OfferContentDefs.Add(new() { OfferId = id, ShopId = id });
        if (!defs.ShopItemDefDict.ContainsKey(id))
            defs.Sell(id, Gun);
    };

    /// <summary>A player with only these offers, with one slot for priorities from 50 and one for those below.</summary>
    static TestPlayer With(params Action<Definitions>[] offers) => new(defs =>
    {
        // The shipped offers and slots must go before the new ones are added, or they would
        // compete for the places.
        defs.OfferDefs.Clear();
        defs.OfferSlotDefs.Clear();
        // The ranges do not overlap, so each offer fits one slot only: 49 goes to the low one and
        // 50 to the high one.
        defs.OfferSlotDefs.AddRange(
            new OfferSlotDef { Id = "high", MinPriority = 50, MaxPriority = 100 }, new() { Id = "low", MaxPriority = 49 });
        defs.OfferGroupDefs.Add(new() { Id = "group", SingleOffer = true, Cooldown = 2 * Cooldown });
        foreach (var add in offers)
            add(defs);
    });
}
