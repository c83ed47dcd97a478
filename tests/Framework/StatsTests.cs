/*
 * Covers stats from single values up to whole records. The first tests add buffs to one stat and
 * check rounding, order and change notices; the next builds a tree of controllers and follows a
 * buff down it. The last ones let the service build controllers from a config record, which a
 * small in-memory storage supplies while it counts the reads. Gun is that record and also serves
 * as the source of a marked buff.
 */
using System.Diagnostics.CodeAnalysis;
using Quill.Configs;
using Quill.Extensions;
using Quill.Stats;
using VantorDI;

namespace Quill;

public class StatsTests
{
    /// <summary>
    /// Sums round half to even: 12.5 gives 12 and 13.5 gives 14. Percentages round half away from
    /// zero: a quarter of 10 is 2.5, so 3 is added. In the last row the sum comes first although
    /// the percentage was added first: (10 + 10) * 1.5 = 30, not 25.
    /// </summary>
    [Theory]
    [InlineData(10, 2.5f, 0, 12)]
    [InlineData(10, 3.5f, 0, 14)]
    [InlineData(-10, 2.5f, 0, -8)]
    [InlineData(10, 0, 0.25f, 13)]
    [InlineData(10, 0, 0.15f, 12)]
    [InlineData(-10, 0, 0.25f, -13)]
    [InlineData(10, 10, 0.5f, 30)]
    public void Integer_stats_round_sums_to_even_and_percentages_away_from_zero(int raw, float added, float fraction, int expected)
    {
        var stat = new DefaultStat<int>("Shells", raw);
        stat.AddBuff(new IntPercentageBuff(fraction));
        stat.AddBuff(new IntAbsoluteBuff(added));

        Assert.Equal(expected, stat.BuffedValue);
    }

    [Fact]
    public void Watchers_follow_buffs_as_they_come_and_go()
    {
        var stat = new DefaultStat<float>("Health", 100);
        List<float> seen = [];
        stat.ReactiveBuffedValue.OnChange += seen.Add;
        var five = new AbsoluteBuff(5);
        // The same buff object stands in the list twice, so each removal must take away one entry
        // and leave the other.
        BuffValue[] buffs = [new PercentageBuff(0.1f), five, new ReplacingBuff(7), five, new ReplacingBuff(9)];

        foreach (var buff in buffs)
            stat.AddBuff(buff);
        foreach (var buff in Enumerable.Reverse(buffs))
            stat.RemoveBuff(buff);

        // The sum precedes the percentage: (100 + 5) * 1.1 = 115.5. While a replacing buff holds,
        // the second five changes nothing and raises no notice. The latest replacement wins, and
        // removing 9 brings 7 back.
        Assert.Equal([110, 115.5f, 7, 9, 7, 115.5f, 110, 100], seen);
        Assert.Empty(stat.Buffs);
    }

    [Fact]
    public void A_range_takes_its_turn_among_the_buffs_and_keeps_only_a_percentage_of_a_float()
    {
        // The absolute range turns the value into 0 here, so 5 added before it is lost and 5 added
        // after it remains. The percentage range leaves the float 100 as it is, and a tenth more
        // gives 110.
        Assert.Equal((0, 5, 110), (After<float>(100, new AbsoluteBuff(5), new AbsoluteBuffRange(1, 2)),
            After<float>(100, new AbsoluteBuffRange(1, 2), new AbsoluteBuff(5)),
            After<float>(100, new PercentageBuffRange(1, 2), new PercentageBuff(0.1f))));
        // Integer percentages take their turn after the sums, so the 5 is lost even though it was
        // added behind the range.
        Assert.Equal((5, 0), (After(100, new IntAbsoluteBuffRange(1, 2), new IntAbsoluteBuff(5)),
            After(100, new IntPercentageBuffRange(1, 2), new IntAbsoluteBuff(5))));

        static T After<T>(T raw, params BuffValue[] buffs)
        {
            var stat = new DefaultStat<T>("Damage", raw);
            buffs.ForEach(stat.AddBuff);
            return stat.BuffedValue;
        }
    }

    [Fact]
    public void A_buff_for_another_value_type_is_logged_and_left_out()
    {
        using var log = new StrictLog();
        var stat = new DefaultStat<float>("Health", 100);
        stat.AddBuff(new IntAbsoluteBuff(5));

        Assert.Equal(100, stat.BuffedValue);
        Assert.StartsWith("Fail try add buff Health IntAbsoluteBuffHandler", Assert.Single(log.Errors));
    }

    [Fact]
    public void Buffs_reach_descendants_and_reads_do_not()
    {
        using var log = new StrictLog();
        StatsController fleet = new([]), ship = Holding(10), gun = Holding(20);
        fleet.AddChild(ship);
        ship.AddChild(gun);
        fleet.AddBuffToStat("Damage", new AbsoluteBuff(1));
        // Update brings new raw values but keeps the buff that came down from the fleet: 30 + 1 =
        // 31.
        ship.Update(Holding(30));

        // The child's value comes before the ship's own.
        Assert.Equal([21f, 31f], ship.GetStatValuesInChildren<float>("Damage"));
        // The filter turns every buff down, which leaves the raw value.
        Assert.Equal(30, ship.GetFilteredStatValue<float>("Damage", _ => false));
        Assert.False(fleet.TryGetStatValue<float>("Damage", out _));
        Assert.Throws<KeyNotFoundException>(() => fleet.GetStatValue<float>("Damage"));
        // A wrong value type throws even from the Try method; its false stands for a missing stat.
        Assert.Throws<ArgumentException>(() => ship.TryGetStatValue<int>("Damage", out _));
        // The fleet is already an ancestor of the gun, so joining them would close a ring.
        Assert.False(gun.AddChild(fleet));
        Assert.Single(log.Errors);

        static StatsController Holding(float damage) => new(new() { ["Damage"] = new DefaultStat<float>("Damage", damage) });
    }

    [Fact]
    public void Records_are_read_once_summed_by_id_and_named_when_missing()
    {
        var shelf = new Shelf();
        var service = new StatsService<int, string>();
        new Container().RegisterInstance<IConfigStorageStrategy>(shelf).Inject(service);
        service.RegisterPathGenerator(new Paths(), 1);

        // This buff belongs to the first controller. If it leaked into the shared record, the sums
        // below would exceed 2.5 + 2.5 = 5.
        service.CreateStatsController(new ConfigDescriptor<int, string>(1, "gun")).AddBuffToStat("Damage", new AbsoluteBuff(1));
        var both = service.CreateStatsController(new(1, "gun"), new(1, "gun"));

        Assert.Equal(["Damage 5", "Shells 6"], both.Stats.Select(stat => $"{stat.Id} {stat.DisplayValue}"));
        Assert.Equal(1, shelf.Reads);
        var error = Assert.Throws<KeyNotFoundException>(() => service.CreateStatsController(new ConfigDescriptor<int, string>(1, "ram")));
        Assert.Contains("Weapons/ram", error.Message);
    }

    [Fact]
    public void A_marked_field_makes_a_buff()
    {
        Assert.Equal(2.5f, Assert.IsType<PercentageBuff>(new BuffsService().GetBuffFromConfig(new Gun())).Value);
        // The test class has no marked field, so no buff comes of it.
        Assert.Null(new BuffsService().GetBuffFromConfig(this));
    }

    sealed class Gun : IConfig
    {
        [Stat("Damage", typeof(DefaultStat<float>)), Buff(BuffType = typeof(PercentageBuff))] public float Damage = 2.5f;
        [Stat("Shells", typeof(DefaultStat<int>))] public int Shells = 3;

        public string Id => "gun";
    }

    sealed class Paths : PathGeneratorBase<ConfigDescriptor<int, string>>
    {
        public override string GeneratePath(ConfigDescriptor<int, string> descriptor) => "Weapons/" + descriptor.Additional;
    }

    sealed class Shelf : IConfigStorageStrategy
    {
        public int Reads { get; private set; }

        public IConfig? Load(string path)
        {
            Reads++;
            return path == "Weapons/gun" ? new Gun() : null;
        }

        /// <summary>
        /// The members that the test doesn't expect to be called throw, so a read by another way
        /// can't slip past the counter.
        /// </summary>
        public bool TryLoad(string path, [NotNullWhen(true)] out IConfig? config) => throw new NotSupportedException();
        public IConfig[] LoadAll(string path) => throw new NotSupportedException();
        public void Save(IConfig data, string path) => throw new NotSupportedException();
        public void Remove(string path) => throw new NotSupportedException();
    }
}
