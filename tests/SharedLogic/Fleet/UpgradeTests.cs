/*
 * Checks upgrading and merging from the arithmetic up to the commands. The theories feed the
 * chance calculation and the step processors directly, using strings of digits for the steps of a
 * stat. The later tests go through SharedLogicCommand with the shared player, whose currency, dice
 * and item states show what an attempt cost and changed. An attempt first asks the module which
 * step is possible and then upgrades that step, and reports of attempts arrive when the events are
 * fired.
 */
using TamberLib.Fleet.Upgrades;
using TamberLib.State;
using TamberLib.State.Commands;
using static TamberLib.Trade.Captain;
using static TamberLib.Fleet.Upgrades.UpgradeResult;
using Odds = TamberLib.Fleet.Upgrades.CalculateUpgradeProbabilitiesController;

namespace TamberLib.Fleet;

public sealed class UpgradeTests : IDisposable
{
    const string Damage = "ProjectileDamage", Level = ItemMergeModule.LevelStatId;

    readonly TestPlayer _Player = new();

    UpgradeItemModule Upgrades => _Player.Get<UpgradeItemModule>();

    public void Dispose() => _Player.Dispose();

    /// <summary>
    /// The last argument of the assertion asks for agreement to 12 decimals, on bases below 1,
    /// above 1 and zero.
    /// </summary>
    [Theory]
    [InlineData(0.9, 1.5)]
    [InlineData(0.1, 1.5)]
    [InlineData(1.6, 3)]
    [InlineData(0, 2)]
    public void Decimal_powers_agree_with_the_machine_s(double value, double exponent) =>
        Assert.Equal(Math.Pow(value, exponent), (double)UpgradeMaths.Pow((decimal)value, (decimal)exponent), 12);

    /// <summary>
    /// Success falls from 95 by 55 * (level / 10)^1.5. At level 6 that is 55 * 0.4648 = 25.56,
    /// leaving 69.44; at level 9 the loss is 46.96, split into 45.46 for failure and 1.5 for epic
    /// failure. With the constant 5 for ultra success the weights add up to 100. A step that is
    /// already normal cannot succeed normally again, so its weight becomes 0 and the rest no longer
    /// add up to 100.
    /// </summary>
    [Theory]
    [InlineData(0, UpgradeType.None, 95, 0, 0)]
    [InlineData(6, UpgradeType.None, 69.44, 25.56, 0)]
    [InlineData(9, UpgradeType.None, 48.04, 45.46, 1.5)]
    [InlineData(9, UpgradeType.Normal, 0, 45.46, 1.5)]
    public void Upgrades_get_harder_along_the_curve(int level, UpgradeType step, double success, double failure, double epicFailure)
    {
        var weights = Odds.GetUpgradeProbabilities(step, level, new UpgradeConfig(5, 95, 40, 10, 1.5m, 16));

        Assert.Equal([success, 5, failure, epicFailure], weights.Values.Select(weight => (double)Math.Round(weight, 2)));
    }

    /// <summary>The chances are those of failure, epic failure, success and ultra success, in this order.</summary>
    [Theory]
    [InlineData(new[] { 0.5, 0.2, 0.3, 0 }, 1, new[] { 0.5143, 0.1, 0.3857, 0 })]
    [InlineData(new[] { 0.06, 0.04, 0.9, 0 }, 1, new double[] { 0, 0, 1, 0 })]
    [InlineData(new[] { 0.005, 0.005, 0.99, 0 }, 0, new[] { 0.005, 0, 0.995, 0 })]
    [InlineData(new double[] { 1, 0, 0, 0 }, 2, new double[] { 1, 0, 0, 0 })]
    public void Boosts_take_from_the_worst_results(double[] before, int boosts, double[] after)
    {
        // One boost takes 0.1 from the worst result. In the first row epic failure drops from 0.2
        // to 0.1, and success gets most of that. In the second, 0.04 and then 0.06 are used up and
        // success becomes certain. In the third, an epic chance of 0.005 goes to success even
        // without a boost. In the last there is no other result to receive anything, so failure
        // stays at 1.
        var weights = new OrderedDictionary<UpgradeResult, decimal>();
        // The weights are inserted in the order in which the calculation above lists them, while
        // the result is compared in the order of the enum's numbers.
        foreach (var result in new[] { Success, UltraSuccess, Failure, EpicFailure })
            weights[result] = (decimal)before[(int)result];

        Assert.Equal(after, Odds.ToChances(weights, boosts).Select(chance => (double)Math.Round(chance.Probability, 4)));
    }

    /// <summary>A digit is a step: 0 missing, 1 normal, 2 ultra.</summary>
    [Theory]
    [InlineData("101", 3, 1, 2)]
    [InlineData("112", 3, 0, -1)]
    [InlineData("222", 3, -1, -1)]
    [InlineData("11", 5, 2, 2)]
    public void The_next_step_is_the_first_gap_then_the_first_normal_one(string steps, int most, int byDefault, int byLevel)
    {
        // Steps past the end of the list count as missing: "11" with five steps gives 2. Without a
        // gap the first normal step is offered for raising, so "112" gives 0, and with ultras
        // throughout there is none, which is -1.
        Assert.Equal(byDefault, new DefaultCalculatePossibleUpgradeIdProcessor().CalculatePossibleUpgradeId(Steps(steps), most));
        // For levels the answer in these rows is the number of steps filled, 2 for "101" and for
        // "11", and -1 once that reaches the highest. Normal steps are not offered again.
        Assert.Equal(byLevel, new LevelCalculatePossibleUpgradeIdProcessor().CalculatePossibleUpgradeId(Steps(steps), most));
    }

    /// <summary>
    /// A step that has points pays itself: "121" at step 0 becomes "021". If the attempted step is
    /// empty, the last step with points pays: "100" at 2 becomes "000", and "012" at 0 becomes
    /// "011". An ultra falls to normal, not to nothing, and an empty list stays empty.
    /// </summary>
    [Theory]
    [InlineData("12", 2, "11")]
    [InlineData("100", 2, "000")]
    [InlineData("121", 0, "021")]
    [InlineData("012", 0, "011")]
    [InlineData("", 0, "")]
    public void An_epic_failure_takes_one_point(string before, int step, string after)
    {
        var item = new UpgradeItemState { Stats = [new() { StatId = Damage, Upgrades = Steps(before) }] };

        new EpicFailureUpgradeStatProcessor().Change(item, Damage, step, 10);

        Assert.Equal(Steps(after), item.Stats[0].Upgrades);
    }

    /// <summary>
    /// The last argument of Change is the highest level: from two levels an ultra success would
    /// lead to four, but with a limit of 3 just one is added.
    /// </summary>
    [Theory]
    [InlineData("", 0, "11")]
    [InlineData("11", 2, "111")]
    public void An_ultra_success_gives_a_unit_two_levels_as_far_as_it_has_them(string before, int step, string after)
    {
        var item = new UpgradeItemState { Stats = [new() { StatId = Level, Upgrades = Steps(before) }] };

        new LevelUltraSuccessUpgradeStatProcessor().Change(item, Level, step, 3);

        Assert.Equal(Steps(after), item.Stats[0].Upgrades);
    }

    [Fact]
    public void The_first_attempts_of_a_player_are_fixed_and_later_ones_are_rolled()
    {
        string first = _Player.Give(Gun), second = _Player.Give(Gun);
        var dice = _Player.Get<RandomModule>().State;
        int seed = dice.RandomSeed;
        long alloy = _Player.Count(Alloy);

        // The elements are evaluated from left to right, so these are three attempts in a row. The
        // unchanged seed below shows that no dice were thrown for them.
        Assert.Equal([Success, Success, UltraSuccess], [Attempt(first, Damage), Attempt(first, Damage), Attempt(first, Damage)]);
        Assert.Equal(seed, dice.RandomSeed);
        Assert.Equal(alloy - (20 + 30 + 40), _Player.Count(Alloy));
        // Two normal steps and one ultra count as 1 + 1 + 2 = 4.
        Assert.Equal(4, Upgrades.GetState(first)!.AllUpgradesCount);

        // The fixed attempts are counted per player and not per item: a fresh gun is already
        // rolled for.
        Attempt(second, Damage);
        Assert.NotEqual(seed, dice.RandomSeed);
    }

    [Fact]
    public void Boosts_get_dearer_and_one_attempt_spends_them_all()
    {
        string gun = _Player.Give(Gun);
        _Player.Give(Overdrive, 100);
        // Read after the gift, because the boosts are paid from this balance. Each costs 3 more
        // than the one before: 5 + 8 + 11 = 24.
        long before = _Player.Count(Overdrive);

        for (int boost = 0; boost < 3; boost++)
            Assert.Equal(UpUpgradeChanceResult.Success, SharedLogicCommand.UpgradeItemModule.AddUpgradeChance(gun, Damage));
        Assert.Equal(before - (5 + 8 + 11), _Player.Count(Overdrive));
        Assert.True(Upgrades.CalculateResultProbabilities(gun, Damage)[^1].Probability > 0.3m);

        Attempt(gun, Damage);
        Assert.Equal(0, Upgrades.GetUpgradeBoostCount(gun, Damage));
    }

    [Fact]
    public void A_refused_attempt_costs_nothing_and_is_still_reported()
    {
        string gun = _Player.Give(Gun), maxed = _Player.Give(Gun), dear = _Player.Give("weapon_torpedo_m_lampren");
        Upgrades.GetState(maxed)!.FindOrAdd(Damage).Upgrades = Steps("2222222222");
        // Nine filled steps make step 9 the next possible one, so this attempt passes the check of
        // the step and fails on the price.
        Upgrades.GetState(dear)!.FindOrAdd(Damage).Upgrades = Steps("111111111");
        List<UpgradeResult> reported = [];
        Upgrades.OnUpgradeItem.Subscribe((_, _, _, result) => reported.Add(result));

        (string, string, int)[] attempts = [("none", Damage, 0), (gun, "Luck", 0), (gun, Damage, 9), (maxed, Damage, 0), (dear, Damage, 9)];
        // In order: a missing item, an unknown stat, a step that is not next in line, a stat with
        // nothing left to raise, and one too dear. Each must leave the state alone and still send
        // its own report.
        foreach (var (item, stat, step) in attempts)
            _Player.Unchanged(() => SharedLogicCommand.UpgradeItemModule.Upgrade(item, stat, step));
        _Player.FireEvents();

        Assert.Equal([Error, Error, Error, MaxUpgrades, NotEnoughCurrency], reported);
        Assert.Equal(UpUpgradeChanceResult.Error,
            _Player.Unchanged(() => SharedLogicCommand.UpgradeItemModule.AddUpgradeChance(gun, "Luck")));
    }

    [Fact]
    public void A_merge_keeps_the_slot_and_pays_back_the_second_unit_s_levels()
    {
        _Player.Give(Velnar);
        string main = _Player.ItemIn(VelnarHelicopterSlot)!, second = _Player.Give("pawn_helicopter_oskelle_1");
        Upgrades.GetState(second)!.FindOrAdd(Level).Upgrades = Steps("11111");
        // The first unit has not reached its highest level yet, so the merge is refused, whatever
        // the levels of the second.
        Assert.Equal(MergeResult.Error, Merge(main, second));

        // Enough currency must be there before the loop, which ends on MaxUpgrades alone: on
        // NotEnoughCurrency it would run for ever.
        _Player.Give(Alloy, 10_000);
        while (Attempt(main, Level) != MaxUpgrades) { }
        // The partner must be a different, owned unit of the same template: the list tries the
        // unit itself, a missing one, the next tier, a drone and a gun.
        string[] unfit = [main, "none", _Player.Give("pawn_helicopter_dranet_2"), _Player.Give("pawn_drone_wespil_1"), _Player.Give(Gun)];
        Assert.All(unfit, other => Assert.Equal(MergeResult.Error, _Player.Unchanged(() => Merge(main, other))));
        Assert.Equal(MergeResult.Error, Merge(second, main));

        // Clears the events of the gifts and attempts above before the listener is added.
        _Player.FireEvents();
        List<string> announced = [];
        _Player.Inventory.ItemsAdded.Subscribe(items => announced.AddRange(items.Select(item => item.Request.TemplateId)));
        long alloy = _Player.Count(Alloy);
        Assert.Equal(MergeResult.Success, Merge(main, second));
        _Player.FireEvents();
        Assert.Equal(["pawn_helicopter_dranet_2", Alloy], announced);
        Assert.Equal("pawn_helicopter_dranet_2", _Player.TemplateIn(VelnarHelicopterSlot));
        // The five levels of the second unit are worth 25 Alloy.
        Assert.Equal(alloy + 25, _Player.Count(Alloy));
        Assert.False(_Player.Inventory.HasItemState(main) || _Player.Inventory.HasItemState(second));
        Assert.Null(Upgrades.GetState(main));
    }

    [Fact]
    public void A_unit_can_still_be_merged_when_its_highest_level_was_lowered_below_its_own()
    {
        string main = _Player.Give(Helicopter), second = _Player.Give(Helicopter);
        int highest = _Player.Get<ItemMergeModule>().GetMaxLevelByItemId(main);
        // One level more than the tables allow: the check has to accept levels at or above the
        // highest, as a test for equality would lock such a unit out of merging.
        Upgrades.GetState(main)!.FindOrAdd(Level).Upgrades = Steps(new string('1', highest + 1));

        Assert.Equal(MergeResult.Success, Merge(main, second));
    }

    static List<UpgradeType> Steps(string digits) => [.. digits.Select(digit => (UpgradeType)(digit - '0'))];

    static MergeResult Merge(string main, string second) => SharedLogicCommand.ItemMergeModule.MergeItems(main, second).Result;

    /// <summary>
    /// The step is asked for anew before each attempt, so repeated calls move along the stat
    /// instead of hitting a step already done.
    /// </summary>
    UpgradeResult Attempt(string item, string stat) =>
        SharedLogicCommand.UpgradeItemModule.Upgrade(item, stat, Upgrades.GetPossibleUpgradeId(item, stat));
}
