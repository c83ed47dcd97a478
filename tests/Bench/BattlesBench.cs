/*
 * Plays many seeded battles between bots and reports whether they end, how fair they are and how
 * long they take. Run plans the battles with BattleOf, plays them on several threads through Play,
 * and then plays the first few again on a single thread. The Print methods write tables to the
 * console for a reader, while Judge passes figures to the report, with limits where the sample
 * allows them. The second round yields the timing and shows whether a seed ends the same way
 * twice.
 */
using Zeph.Contexts;
using Zeph.Items.Maps;
using Zeph.Rendering.Weather;
using Zeph.Startup;
using Zeph.Tests.Bots;

namespace Zeph.Bench;

/// <summary>Whole battles of bots over all maps and ranks: whether they end, are fair and are fought by every ship, and how fast.</summary>
[Bench("battles")]
public sealed class BattlesBench : Benchmark
{
    /// <summary>The least number of battles for which shares and medians are judged; with fewer they are mostly chance.</summary>
    const int FullCount = 200;

    /// <summary>The least number for which the wins of each class and on each map are judged: a battle adds one or two.</summary>
    const int ShareCount = 1000;

    /// <summary>How many are played again, one at a time, while nothing else runs.</summary>
    const int TimedCount = 8;

    /// <summary>Seconds within which every ship must have found something to fire at.</summary>
    const int FiresWithin = 120;

    /// <summary>Minutes that few battles should exceed, and the longest pause between hits, in seconds, that players accept.</summary>
    const int LongMinutes = 8, LongLull = 100;

    public override string Usage => """
          --count N          so many battles (200)
          --seed S           the seed of the first; each further one takes the next (1)
          --threads N        so many at once (all cores)
          --ship NAME        the player's in every battle, to learn more of one ship (drawn from all)
          --map NAME         the one map of all battles, such as coastal (each in turn)
          --skill X          the player's, from 0 for a new one to 1 for a good one (both sides fight alike)
          --idle-player      the player's ship does nothing
        """;

    /// <summary>All their weathers are used in turn, since the waves move the hulls.</summary>
    readonly IReadOnlyList<BattleMapConfig> _Maps =
        ContentFiles.Shipped.Read<BattleMapConfigsProvider>($"Config/{nameof(BattleMapConfigsProvider)}").BattleMapConfig;

    /// <summary>
    /// Null when the switch is absent, which Judge takes as a sign that both sides fight alike.
    /// </summary>
    float? Skill => Switches.Number<float>("--skill");
    bool Autopilot => !Switches.Has("--idle-player");

    public override void Run(Report report)
    {
        long firstSeed = Switches.Number<long>("--seed") ?? 1;
        // At least one battle is played, even for a count of zero or less.
        int count = Math.Max(1, Switches.Number<int>("--count") ?? FullCount);
        WholeBattle[] planned = [.. Enumerable.Range(0, count).Select(index => BattleOf(firstSeed + index))];
        var battles = Play(planned, Switches.Number<int>("--threads") ?? Environment.ProcessorCount);
        Console.WriteLine("once more, one by one:");
        // This must wait until Play has returned above, when its battles are finished and no
        // longer compete for the cores.
        var timed = Play([.. planned.Take(TimedCount)], threads: 1);

        PrintShips(battles, "ship", ship => ship.Item.Name);
        PrintShips(battles, "class", ClassOf);
        PrintAircraft([.. battles.SelectMany(battle => battle.Ships).SelectMany(ship => ship.Aircraft)]);
        PrintWeapons([.. battles.SelectMany(battle => battle.Ships)]);
        PrintItems(battles.SelectMany(battle => battle.Ships));
        PrintFaults(battles);
        Judge(battles, report);
        // Play keeps the order of the plan, so Zip pairs each repeated battle with its first run
        // and stops after the last repeated one. Different hashes mean that something other than
        // the plan, such as the other threads, influenced the battle.
        report.Figure("of those played again, ended differently", timed.Zip(battles).Count(pair => pair.First.Hash != pair.Second.Hash), "",
            atMost: 0);
        report.Time("a second of a whole battle on one core, median",
            Timing.Of(timed.Select(battle => battle.MillisecondsForASecond)).Median, atMost: 20);
    }

    /// <summary>
    /// Starts from what WholeBattle makes of the seed and replaces only what a switch names. The
    /// weather comes last, because the choice depends on the final map.
    /// </summary>
    WholeBattle BattleOf(long seed)
    {
        var battle = new WholeBattle(seed, Skill, Autopilot);
        if (Switches.Value("--ship") is { } ship)
            battle = battle with { Ship = ship };
        if (StartOptions.MapOf(Switches) is { } map)
            battle = battle with { Map = $"{map}" };
        var offer = _Maps.First(each => each.BattleMapName == battle.Map).AvailableEnvironments;
        // The round grows only after as many seeds as there are maps, so a map meets its next
        // weather each time its turn comes. With 5 maps and 3 weathers, seed 12 is in round 2 and
        // takes the third weather, and seed 17 is in round 3 and takes the first again.
        long round = Math.Abs(seed) / GameStartService.GameMaps.Count;
        return battle with { Weather = new EnvironmentSettingsData(offer[(int)(round % offer.Count)]) };
    }

    /// <summary>Each thread runs one game at a time; the results are printed in the order of the seeds.</summary>
    static List<BattleOutcome> Play(WholeBattle[] battles, int threads)
    {
        // One promise per battle lets threads finish in any order while the loop below waits for
        // them by index.
        var outcomes = Array.ConvertAll(battles, _ => new System.Threading.Tasks.TaskCompletionSource<BattleOutcome>());
        // The first increment makes this 0. Since the increment is atomic, no two threads get the
        // same battle.
        int taken = -1;
        // There is at least one thread, or the loop below would wait forever. Background threads
        // do not keep the process alive if a failed battle ends the run early.
        for (int thread = 0; thread < Math.Max(1, threads); thread++)
            new Thread(PlayOn) { IsBackground = true }.Start();

        List<BattleOutcome> played = [];
        foreach (var outcome in outcomes)
        {
            // Blocks until this battle is over. If it failed, its own exception is thrown here,
            // not wrapped in an AggregateException.
            played.Add(outcome.Task.GetAwaiter().GetResult());
            Console.WriteLine(played[^1]);
        }

        return played;

        void PlayOn()
        {
            while (true)
            {
                int index = Interlocked.Increment(ref taken);
                if (index >= battles.Length)
                    return;
                try
                {
                    outcomes[index].SetResult(battles[index].Play());
                }
                catch (Exception exception)
                {
                    // The exception travels to the thread that waits for this result. Left
                    // uncaught, it would end the whole process.
                    outcomes[index].SetException(exception);
                }
            }
        }
    }

    /// <summary>
    /// Groups ships by whatever groupOf returns, so the same table serves for single ships and for
    /// classes. A ship counts once for each battle it took part in.
    /// </summary>
    static void PrintShips(List<BattleOutcome> battles, string title, Func<ShipRecord, string> groupOf)
    {
        Console.WriteLine($"\n  {title,-14}{"ships",7}{"won",7}{"sunk",7}{"afloat",9}{"damage",9}{"ability",9}{"dived",7}");
        foreach (var kind in Grouped(battles, groupOf))
        {
            List<ShipRecord> all = [.. kind.Select(each => each.Ship)];
            Console.WriteLine($"  {kind.Key,-14}{all.Count,7}{Percent(kind, each => each.HasWon),5:0} %"
                + $"{Percent(all, ship => ship.IsSunk),5:0} %"
                + $"{all.Average(ship => ship.SecondsAfloat),7:0} s{all.Average(ship => ship.Damage.Values.Sum()),9:0}"
                + $"{Percent(all, ship => ship.HasUsedAbility),7:0} %{Percent(all, ship => ship.HasDived),5:0} %");
        }
    }

    static void PrintAircraft(List<AircraftRecord> aircraft)
    {
        Console.WriteLine($"\n  {"aircraft",-28}{"launched",9}{"crashed unhit",15}");
        foreach (var kind in aircraft.GroupBy(each => each.Name).OrderBy(kind => kind.Key, StringComparer.Ordinal))
            Console.WriteLine($"  {kind.Key,-28}{kind.Count(),9}{Percent(kind, HasCrashedUnhit),13:0.0} %");
    }

    static void PrintWeapons(List<ShipRecord> ships)
    {
        Console.WriteLine($"\n  {"weapon",-18}{"shots",8}{"damage",10}{"a shot",8}");
        // Names come from both dictionaries, so a weapon with damage but no counted shots still
        // gets a row. Its damage per shot stays blank, since there is nothing to divide by.
        var weapons = ships.SelectMany(ship => ship.Shots.Keys.Concat(ship.Damage.Keys)).Distinct();
        foreach (string weapon in weapons.Order(StringComparer.Ordinal))
        {
            int shots = ships.Sum(ship => ship.Shots.GetValueOrDefault(weapon));
            float damage = ships.Sum(ship => ship.Damage.GetValueOrDefault(weapon));
            Console.WriteLine($"  {weapon,-18}{shots,8}{damage,10:0}{(shots > 0 ? $"{damage / shots:0}" : ""),8}");
        }

        Console.WriteLine($"  {"to friends",-26}{ships.Sum(ship => ship.DamageToFriends),10:0}\n");
    }

    static void PrintItems(IEnumerable<ShipRecord> ships)
    {
        Console.WriteLine($"  {"weapon or unit",-28}{"ships",7}{"uses",9}{"damage",10}{"a use",8}{"a ship",8}");
        // The groups hold one entry per ship and item. Damage per ship therefore also counts ships
        // that had the item and never used it, while damage per use leaves them out.
        foreach (var item in ships.SelectMany(ship => ship.Items).GroupBy(each => each.Key, each => each.Value)
            .OrderBy(item => item.Key, StringComparer.Ordinal))
        {
            int uses = item.Sum(each => each.Uses);
            float damage = item.Sum(each => each.Damage);
            Console.WriteLine($"  {item.Key,-28}{item.Count(),7}{uses,9}{damage,10:0}{(uses > 0 ? $"{damage / uses:0}" : ""),8}"
                + $"{damage / item.Count(),8:0}");
        }

        Console.WriteLine();
    }

    void PrintFaults(List<BattleOutcome> battles)
    {
        // Equal messages share one line that names a seed with which to see the error again. The
        // number counts messages, not battles: three from one battle print as "and 2 more".
        foreach (var same in battles.SelectMany(battle => battle.Errors.Select(error => (error, battle))).GroupBy(each => each.error))
            Console.WriteLine($"  seed {same.First().battle.Battle.Seed} and {same.Count() - 1} more: {same.Key}");
        foreach (var (battle, ship) in battles.SelectMany(battle => Commanded(battle).Select(ship => (battle.Battle, ship))))
        {
            if (ship.IdleAt is { } place)
                Console.WriteLine($"  seed {battle.Seed}: the {ship.Item.Name} lay idle at {place:0}");
            if (ship.LoiteredAt is { } haunt)
                Console.WriteLine($"  seed {battle.Seed}: the {ship.Item.Name} went to and fro at {haunt:0}");
            if (HasHeldFire(ship))
                Console.WriteLine($"  seed {battle.Seed}: the {ship.Item.Name} never fired in {ship.SecondsAfloat:0} s");
        }
    }

    /// <summary>
    /// Turns the outcomes into figures with limits. Logged errors and ships that never fired are
    /// limited in every run; the rest only when isJudged holds.
    /// </summary>
    void Judge(List<BattleOutcome> battles, Report report)
    {
        List<ShipRecord> ships = [.. battles.SelectMany(Commanded)];
        // Battles without a decision have no winner, so they are left out of the shares of wins.
        // Counted in, they would lower the share of both teams.
        var decided = battles.FindAll(battle => battle.IsDecided);
        // A set skill or an idle player makes the sides unequal, and a small sample is mostly
        // chance. The figures are then still reported, but without limits.
        bool isJudged = battles.Count >= FullCount && Skill is null && Autopilot;

        report.Figure("logged errors", battles.Sum(battle => battle.Errors.Count), "", atMost: 0);
        Statistic("ended by a team sunk", Percent(battles, battle => battle.IsDecided), "%", 90, null);
        Statistic("median length", Timing.Of(battles.Select(battle => battle.Seconds / 60)).Median, "minutes", 5, 8);
        Statistic($"longer than {LongMinutes} minutes", Percent(battles, battle => battle.Seconds > LongMinutes * 60), "%", null, null);
        Statistic($"nobody hit for {LongLull} s in", Percent(battles, battle => battle.LongestLull > LongLull), "%", null, null);
        Statistic("won by team 0", Percent(decided, battle => battle.WinnerTeam == 0), "%", 40, 60);
        Statistic("won by the player's team", Percent(decided, battle => battle.IsWonBy(battle.Player)), "%", 40, 60);
        Statistic("the player's ship was sunk in", Percent(battles, battle => battle.Player.IsSunk), "%", null, null);
        Statistic($"ships aground or idle for {Logbook.IdleSeconds} s", Percent(ships, ship => ship.IdleAt is not null), "%", null, 0.99);
        Statistic($"ships that went to and fro for {Logbook.LoiterSeconds} s", Percent(ships, ship => ship.LoiteredAt is not null), "%",
            null, 0.99);
        // Each ship of a decided battle counts here with its own team's result, so a class that
        // fights on both sides adds wins and losses alike.
        foreach (var kind in Grouped(decided, ClassOf))
            Share($"won by a {kind.Key}", Percent(kind, each => each.HasWon));
        foreach (var map in decided.GroupBy(battle => battle.Battle.Map).OrderBy(map => map.Key, StringComparer.Ordinal))
            Share($"won by team 0 on {map.Key}", Percent(map, battle => battle.WinnerTeam == 0));

        // Counts the different ships over all battles, which must reach the size of the roster.
        Statistic("ships of the roster that took part", ships.DistinctBy(ship => ship.Item).Count(), "", ShipRoster.ByRank.Count(), null);
        Statistic("aircraft lost to land or sea unhit", Percent(ships.SelectMany(ship => ship.Aircraft), HasCrashedUnhit), "%", null, 4.99);
        report.Figure("ships that ever touched land", Percent(ships, ship => ship.HasTouchedLand), "%");
        report.Figure("ships that ever touched a friend", Percent(ships, ship => ship.HasTouchedFriend), "%");
        report.Figure("ships that lived two minutes and never fired", ships.Count(HasHeldFire), "", atMost: 0);

        void Share(string what, double percent)
        {
            bool isJudgedShare = isJudged && battles.Count >= ShareCount;
            // The upper limit comes before the lower one in Report.Figure, so 58 precedes 42.
            // Statistic takes them the other way round and swaps them.
            report.Figure(what, percent, "%", isJudgedShare ? 58 : null, isJudgedShare ? 42 : null);
        }

        void Statistic(string what, double value, string unit, double? atLeast, double? atMost) =>
            report.Figure(what, value, unit, isJudged ? atMost : null, isJudged ? atLeast : null);
    }

    /// <summary>
    /// With --idle-player the player's ship is left out, since it would be counted as idle and as
    /// never having fired.
    /// </summary>
    IEnumerable<ShipRecord> Commanded(BattleOutcome battle) => battle.Ships.Where(ship => Autopilot || !ship.IsPlayers);

    /// <summary>
    /// Pairs each ship with its team's result, because the record of a ship does not say who won.
    /// Ordinal order keeps the rows the same whatever the culture of the machine.
    /// </summary>
    static IEnumerable<IGrouping<string, (ShipRecord Ship, bool HasWon)>> Grouped(
        List<BattleOutcome> battles, Func<ShipRecord, string> groupOf) => battles
        .SelectMany(battle => battle.Ships.Select(ship => (Ship: ship, HasWon: battle.IsWonBy(ship))))
        .GroupBy(each => groupOf(each.Ship))
        .OrderBy(kind => kind.Key, StringComparer.Ordinal);

    static string ClassOf(ShipRecord ship) => $"{ship.Item.Definition.ItemPreviewType}";

    static bool HasCrashedUnhit(AircraftRecord aircraft) => aircraft.CrashedUnhitAt is not null;

    /// <summary>
    /// A ship that sank before FiresWithin is not blamed, since it may not have met anybody yet.
    /// </summary>
    static bool HasHeldFire(ShipRecord ship) => ship.SecondsAfloat >= FiresWithin && ship.Shots.Count == 0;

    /// <summary>
    /// Averages 100 for each match and 0 for the others, so three of four give 75. DefaultIfEmpty
    /// turns an empty sequence into 0, where Average would throw.
    /// </summary>
    static double Percent<T>(IEnumerable<T> all, Func<T, bool> counts) =>
        all.Select(each => counts(each) ? 100.0 : 0).DefaultIfEmpty().Average();
}
