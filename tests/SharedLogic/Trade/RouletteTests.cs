/*
 * Checks the drop roulettes at three levels: the drawing itself on small hand-made wheels, the
 * player's commands with their seasons and keys, and the economy of the shipped definitions. The
 * drawing tests pass their own dice and grant callback to RotateRoulette, so no player state takes
 * part. The command tests run static commands against a TestPlayer, move its clock, and read the
 * result from the module's state. The content tests turn prices into silver through WorthInSilver
 * and list each roulette or prize that breaks a limit.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Players;
using TamberLib.Progress.RookiePath;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade.Roulettes;
using TamberLib.Trade.Shop;
using static TamberLib.Trade.Captain;
using Roulette = TamberLib.State.Commands.SharedLogicCommand.DropRouletteModule;

namespace TamberLib.Trade;

public sealed class RouletteTests : IDisposable
{
    const string Key = CurrencyConstants.NormalRouletteKeyId, PremiumKey = CurrencyConstants.PremiumRouletteKey;

    /// <summary>
    /// The test framework creates the class anew for each case, so every case begins with a player
    /// of its own.
    /// </summary>
    readonly TestPlayer _Player = new();

    /// <summary>
    /// Looked up at each use instead of being kept, so a test that restarts the player reads the
    /// module that is current then.
    /// </summary>
    DropRouletteModule Module => _Player.Get<DropRouletteModule>();

    public void Dispose() => _Player.Dispose();

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0.0059)]
    [InlineData(8, 0.2043)]
    public void The_chance_of_a_prize_rises_towards_its_target(int spins, double chance) =>
        Assert.Equal(chance, (double)RouletteSpin.CalculateDropProbability(spins, 10), 4);

    /// <summary>
    /// The first spin gives a target of 10 a chance of 0.0059, so 0.005 wins and 0.006 misses.
    /// After a miss the second roll is shared by weight 1 to 3: light owns everything below 0.25,
    /// and 0.25 itself already belongs to heavy.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0.005 }, "target")]
    [InlineData(new[] { 0.006, 0.24 }, "light")]
    [InlineData(new[] { 0.006, 0.25 }, "heavy")]
    public void What_the_targets_leave_is_drawn_by_weight(double[] rolls, string winner)
    {
        var roulette = Wheel(Prize("target", target: 10), Prize("light", weight: 1), Prize("heavy", weight: 3));
        var dice = new Queue<double>(rolls);

        var won = RouletteSpin.RotateRoulette(roulette, _ => { }, () => (decimal)dice.Dequeue());

        Assert.Equal(winner, Assert.Single(won).Id);
        // An empty queue proves the number of draws: one if the target prize wins, two if the
        // weights have to decide.
        Assert.Empty(dice);
    }

    [Fact]
    public void Two_prizes_that_are_due_together_are_each_given_once()
    {
        // A target of 2 is certain on the first spin, so this one call must give both prizes. The
        // dice throw to show that certain prizes need no draw.
        var roulette = Wheel(Prize("first", target: 2), Prize("second", target: 2));
        List<string> granted = [];

        RouletteSpin.RotateRoulette(
            roulette, prizes => granted.AddRange(prizes.Select(prize => prize.TemplateId)), () => throw new("Drawn"));

        Assert.Equal(["first", "second"], granted);
    }

    [Fact]
    public void Keys_are_taken_only_for_spins_that_give_something()
    {
        _Player.Give(Key, 5);
        // No roulette has been started yet, so a spin gives nothing and the keys must stay.
        Assert.Empty(_Player.Unchanged(() => Roulette.RotateNormalRoulette(1)));

        Module.State.NormalDropRoulette = Wheel(Prize(Gun, target: 50, limit: 2));
        // With five keys in hand, a negative count, zero and one spin too many are each refused as
        // a whole, not cut down to what is possible.
        Assert.All([-1, 0, 6], count => Assert.Empty(_Player.Unchanged(() => Roulette.RotateNormalRoulette(count))));
        // The limit of 2 empties the wheel after two of the four spins. Only those two cost a key,
        // which leaves 3 of 5 below.
        Assert.Equal(2, Roulette.RotateNormalRoulette(4).Count);
        Assert.Empty(_Player.Unchanged(() => Roulette.RotateNormalRoulette(1)));

        Assert.Equal(2, _Player.Count(Gun));
        Assert.Equal(3, _Player.Count(Key));
    }

    /// <summary>
    /// After a restart the lower of the stored target and the defined one holds: 60 sinks to the
    /// defined 12, while 9 stays, because a player must not lose a target that is already better.
    /// </summary>
    [Theory]
    [InlineData(60, 12)]
    [InlineData(9, 9)]
    public void A_prize_never_comes_later_than_for_a_player_who_begins_the_roulette_now(int asBegun, int expected)
    {
        const string Ship = "northern_lights_harbour_ship";
        Module.State.NormalDropRoulette = Wheel(Prize(Gun, weight: 1), Prize(Ship, target: asBegun));
        // Prize uses its id as the item type too, so the slot needs the real ship in its place.
        Module.State.NormalDropRoulette.Slots[1].Item.ItemTypeId = Velnar;

        _Player.Restart();

        Assert.Equal(expected, Module.NormalRoulette!.Slots[1].TargetRoll);
    }

    [Fact]
    public void A_prize_removed_from_the_definitions_is_never_drawn()
    {
        // The lost prize holds 9 of the 10 parts of weight. If it stayed on the wheel, three spins
        // would miss it by luck only once in a thousand runs.
        Module.State.NormalDropRoulette = Wheel(Prize("lost", weight: 9), Prize(Gun, weight: 1));
        _Player.Give(Key, 3);

        _Player.Restart();

        Assert.All(Roulette.RotateNormalRoulette(3), slot => Assert.Equal(Gun, slot.Id));
        Assert.Equal(3, _Player.Count(Gun));
    }

    [Fact]
    public void Seasons_follow_each_other_for_twenty_years_and_take_the_normal_keys_with_them()
    {
        int seasons = _Player.Defs.DropRouletteDefs.Max(def => def.SeasonId);
        var end = _Player.Now.AddYears(20);
        long premiumKeys = _Player.Count(PremiumKey);
        for (int season = 0; _Player.Now < end; season++)
        {
            _Player.Give(Key, 2);
            Roulette.RefreshDropRoulette();
            var def = _Player.Defs.DropRouletteDefDict[Module.PremiumRoulette!.DropRouletteId];
            // Two checks in one: season ids count from 1 and wrap after the last, and the running
            // roulette belongs to the module's season. With 4 seasons, the fifth pass (season 4)
            // expects 4 % 4 + 1 = 1.
            Assert.Equal((season % seasons + 1, Module.SeasonId), (Module.SeasonId, def.SeasonId));
            Assert.Equal(_Player.Now.AddMilliseconds(def.Duration).Ticks, Module.EndTimestamp);
            Assert.Equal(0, _Player.Count(Key));

            // One tick before the end a refresh must change nothing. If it opened the next season
            // here, the end time checked in the following pass would be one tick too early.
            _Player.Now = new DateTime(Module.EndTimestamp - 1, DateTimeKind.Utc);
            Roulette.RefreshDropRoulette();
            _Player.Now += TimeSpan.FromTicks(1);
        }

        Assert.Equal(premiumKeys, _Player.Count(PremiumKey));
    }

    [Fact]
    public void A_clock_that_is_wrong_for_a_while_takes_neither_keys_nor_spins()
    {
        Roulette.RefreshDropRoulette();
        // 22 days lead past the end of the first season, so there is an earlier season that a
        // wrong clock could fall back to.
        _Player.Now = _Player.Now.AddDays(22);
        SharedLogicCommand.RookiePathModule.TryStartChallenges();
        _Player.Get<RookiePathModule>().State.Stages.ForEach(stage => stage.Claimed = true);
        Roulette.RefreshDropRoulette();
        _Player.Give(Key, 7);
        Roulette.RotateNormalRoulette(2);
        var before = Held();

        // The steps cancel out, with the clock standing at +30, 0, +800, 0, -10 and 0 days, so the
        // player ends at the moment where the values were taken.
        foreach (int daysAhead in new[] { 30, -30, 800, -800, -10, 10 })
        {
            _Player.Now = _Player.Now.AddDays(daysAhead);
            _Player.Restart();
            SharedLogicCommand.PlayerInfoModule.LogIn(DevicePlatformType.Android);
            Roulette.RefreshDropRoulette();
        }

        Assert.Equal(before, Held());

        (long, string, int) Held() =>
            (_Player.Count(Key), Module.NormalRoulette!.DropRouletteId, Module.NormalRoulette.AlreadyRotatedCount);
    }

    [Fact]
    public void Expired_keys_add_up_until_the_player_has_been_told_or_gets_them_back()
    {
        // The calls run from left to right, so the second one finds the 5 unseen keys of the first
        // and adds its 3.
        Assert.Equal((5, 8), (UnseenAfterSeason(keys: 5), UnseenAfterSeason(keys: 3)));

        // A day back lies before the latest season change. The 3 keys lost there return and leave
        // the unseen count, while the 5 of the earlier change stay lapsed.
        MoveClock(days: -1);
        Assert.Equal((5, 3), (Module.UnseenLapsedKeys, _Player.Count(Key)));

        Roulette.SetLapsedKeysSeen();
        MoveClock(days: 1);
        // Keys that were given back are not taken a second time when the clock is right again.
        Assert.Equal((0, 3), (Module.UnseenLapsedKeys, _Player.Count(Key)));

        int UnseenAfterSeason(int keys)
        {
            _Player.Give(Key, keys);
            // Before the first refresh there is no season end ahead of the clock, and Max keeps
            // time from running backwards.
            _Player.Now = new DateTime(Math.Max(_Player.Now.Ticks, Module.EndTimestamp), DateTimeKind.Utc);
            Roulette.RefreshDropRoulette();
            return Module.UnseenLapsedKeys;
        }

        void MoveClock(int days)
        {
            _Player.Now = _Player.Now.AddDays(days);
            _Player.Restart();
            SharedLogicCommand.PlayerInfoModule.LogIn(DevicePlatformType.Android);
            Roulette.RefreshDropRoulette();
        }
    }

    [Fact]
    public void Spins_of_a_roulette_that_returns_each_season_do_not_count_for_the_last_one()
    {
        // Static commands act on the player created last, so from here on they reach this one and
        // not _Player. With a single season left, the same roulette follows itself, and its id
        // cannot tell the two runs apart.
        using var player = new TestPlayer(defs => defs.DropRouletteDefs.RemoveAll(def => def.SeasonId > 1));
        Roulette.RefreshDropRoulette();
        player.Now = player.Now.AddDays(22);
        Roulette.RefreshDropRoulette();
        player.Give(Key);
        Assert.NotEmpty(Roulette.RotateNormalRoulette(1));

        var seasons = player.Get<DropRouletteModule>().State;
        Assert.Equal((1, 0), (seasons.NormalDropRoulette!.AlreadyRotatedCount, seasons.Past!.NormalDropRoulette!.AlreadyRotatedCount));
    }

    [Fact]
    public void A_newcomers_keys_do_not_expire_before_the_rookie_path_has_unlocked_the_roulettes()
    {
        SharedLogicCommand.RookiePathModule.TryStartChallenges();
        _Player.Give(Key, 2);
        Assert.Equal((2, 2), (KeysAfterSeason(), KeysAfterSeason()));

        // Claiming every stage ends the protection, so the next season change takes the keys.
        _Player.Get<RookiePathModule>().State.Stages.ForEach(stage => stage.Claimed = true);
        Assert.Equal(0, KeysAfterSeason());

        long KeysAfterSeason()
        {
            _Player.Now = new DateTime(Math.Max(_Player.Now.Ticks, Module.EndTimestamp), DateTimeKind.Utc);
            Roulette.RefreshDropRoulette();
            return _Player.Count(Key);
        }
    }

    [Fact]
    public void The_main_prize_comes_within_the_spins_that_are_promised()
    {
        Roulette.RefreshDropRoulette();
        var main = Module.NormalRoulette!.Slots.Single(slot => slot.Featured);
        _Player.Give(Key, main.MostSpins);

        Roulette.RotateNormalRoulette(main.MostSpins);

        Assert.Equal(1, _Player.Count(main.Item.ItemTypeId));
        // The slot read before the spins shows the result, because spinning updates it in place.
        Assert.False(main.CanTakeMore);
    }

    /// <summary>Keys can be bought and prizes can be money, so this is the one cycle that the shops' own rules cannot detect.</summary>
    [Fact]
    [Trait("Checks", "content")]
    public void No_roulette_pays_back_what_its_keys_cost()
    {
        var defs = _Player.Defs;
        var worth = WorthInSilver();
        // A fixed seed makes the simulated payout, and so the verdict, the same on each run.
        var dice = new SeededRandom(1);
        Findings.AssertNone(
        [
            .. from def in defs.DropRouletteDefs
               let key = worth[def.Type == RouletteType.Normal ? Key : PremiumKey]
               let spin = WorthOfSpin(def)
               where spin < 1 || spin > 0.9m * key
               select $"content/Definitions/DropRoulettePools.json: a spin of '{def.Id}' pays {spin:F0} silver, and its key costs {key:F0}",
        ]);

        decimal WorthOfSpin(DropRouletteDef def)
        {
            var roulette = DropRouletteState.Fresh(def.Id, defs.DropRoulettePoolDefs.Where(prize => prize.DropRouletteId == def.Id));
            // Spinning up to the highest target lets each target prize fall due within the sample.
            // The roulette needs a target above zero, since the payout is divided by this count.
            int spins = roulette.Slots.Max(slot => slot.TargetRoll);
            decimal paidOut = 0;
            for (int spin = 0; spin < spins; spin++)
                RouletteSpin.RotateRoulette(roulette, prizes => paidOut += prizes.Sum(AsMoney), () => (decimal)dice.NextFloat());
            return paidOut / spins;
        }

        // A prize with a compensation counts as what an owner would get instead of it. Anything
        // else that has no worth in silver counts as zero.
        decimal AsMoney(AddItemRequest prize) => defs.ItemCompensationDefDict.TryGetValue(prize.TemplateId, out var paid)
            ? worth[paid.CompensationId] * paid.CompensationCount
            : worth.GetValueOrDefault(prize.TemplateId) * prize.Count;
    }

    [Fact]
    [Trait("Checks", "content")]
    public void The_spins_that_make_a_main_prize_certain_cost_no_more_than_she_does_in_the_shipyard()
    {
        // The cost of certainty is the target times the price of a key. With keys at 1,000 silver
        // and a target of 12, the ship must cost at least 12,000.
        var worth = WorthInSilver();
        Findings.AssertNone(
        [
            .. from prize in _Player.Defs.DropRoulettePoolDefs
               where prize.Featured
               let type = _Player.Defs.DropRouletteDefDict[prize.DropRouletteId].Type
               let spins = prize.TargetRoll * worth[type == RouletteType.Normal ? Key : PremiumKey]
               let ship = PriceOf(prize.ItemTypeId)
               let price = worth[ship.PriceItemId] * ship.PriceItemCount
               where spins > price
               select $"content/Definitions/DropRoulettePools.json: {prize.Id}: targetRoll: so many spins cost {spins:F0} silver, "
                   + $"and '{prize.ItemTypeId}' costs {price:F0}, "
                   + $"with gold at the {worth[Gold]:F0} silver that the shop's best pack gives for it",
        ]);
    }

    ShopItemDef PriceOf(string shopId) => _Player.Defs.ShopItemDefDict[shopId];

    /// <summary>The worth of silver, gold and keys to a player who buys them in the largest packs.</summary>
    Dictionary<string, decimal> WorthInSilver()
    {
        var packs = _Player.Defs.ShopItemPackDefs;
        // Takes the pack with the most silver per gold: 5,000 silver for 10 gold would make gold
        // worth 500. The cast keeps the fraction that integer division would drop.
        var goldInSilver = packs.Where(line => line.ItemId == Silver && PriceOf(line.PackId).PriceItemId == Gold)
            .Max(line => (decimal)line.Count / PriceOf(line.PackId).PriceItemCount);
        var worth = new Dictionary<string, decimal> { [Silver] = 1, [Gold] = goldInSilver };
        // Silver and gold have to be in the table first, because the price of a key pack is looked
        // up there. The cheapest offer counts, so a key is never valued above what a player can
        // pay for it.
        foreach (string key in new[] { Key, PremiumKey })
        {
            worth[key] = packs.Where(line => line.ItemId == key && PriceOf(line.PackId).IAPId == "")
                .Min(line => worth[PriceOf(line.PackId).PriceItemId] * PriceOf(line.PackId).PriceItemCount / line.Count);
        }

        return worth;
    }

    static DropRouletteState Wheel(params DropRoulettePoolDef[] prizes) => DropRouletteState.Fresh("wheel", prizes);

    /// <summary>
    /// By default a prize has no target, no weight and, through -1, no limit; a test names only
    /// what it is about.
    /// </summary>
    static DropRoulettePoolDef Prize(string id, int target = 0, int weight = 0, int limit = -1) =>
        new() { Id = id, ItemTypeId = id, Amount = 1, TargetRoll = target, Weight = weight, PickUpCount = limit };
}
