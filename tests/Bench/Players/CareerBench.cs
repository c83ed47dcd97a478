/*
 * Simulates careers for every combination of first day, skill and share for weapons, and checks
 * their pace against limits. Plans makes the combinations and Play runs each through the same
 * number of days; Run then takes the extremes over all careers. Two further checks follow: Collect
 * plays one career on until nothing is missing, and Profiteer looks for trades that yield silver
 * from nothing. BackendBench replays the same plans.
 */
using TamberLib;
using TamberLib.Simulated;

namespace Zeph.Bench;

/// <summary>The pace of the game for players who never pay, with real commands. Only their battles are made up.</summary>
[Bench("career")]
public sealed class CareerBench : Benchmark
{
    const int Days = 90, MaxDaysOfCollector = 730;
    const int MaxBattlesToSecondShip = 15, MinBattlesToTop = 150, MaxBattlesToTop = 220;

    /// <summary>Stands for a goal that was never reached.</summary>
    const int Never = 9999;

    /// <summary>The shortest and the longest rookie season, a start into February, and one into a holiday.</summary>
    static readonly DateTime[] _FirstDays = [new(2027, 3, 20), new(2027, 7, 21), new(2027, 1, 8), new(2027, 10, 21)];

    static readonly float[] _Skills = [0.8f, 1, 1.25f], _SharesForWeapons = [0, 0.25f];

    public override void Run(Report report)
    {
        Console.WriteLine("  start ship  first day   skill  weapons | battles to rank 2 to 8            | level  rookie path  spare days");
        var careers = Plans().Select(Play).ToList();
        // A career that did not reach the top counts as 9999 battles, so it misses the upper limit
        // instead of dropping out of the figures.
        var toTop = careers.ConvertAll(career => career.BattlesToRank.GetValueOrDefault(Career.MaxRank, Never));
        var rewards = careers.SelectMany(career => career.RewardsByDay).ToList();

        report.Figure("average quality of a battle", (double)careers.SelectMany(career => career.Qualities).Average(), "of 1");
        // The maximum is judged, so one slow career is enough to miss the limit.
        report.Figure("second ship, the slowest",
            careers.Max(career => career.BattlesToSecondShip ?? Never), "battles", MaxBattlesToSecondShip);
        report.Figure("rank 8, the fastest", toTop.Min(), "battles", atLeast: MinBattlesToTop);
        report.Figure("rank 8, the slowest", toTop.Max(), "battles", MaxBattlesToTop);
        report.Figure("rookie path, the slowest", careers.Max(career => career.DaysOnRookiePath ?? Never), "days", Days);
        report.Figure("free track finished, in the closest season",
            careers.SelectMany(career => career.DaysToSpare).Min(), "days to spare", atLeast: 0);
        report.Figure("holidays not finished, at worst", careers.Max(career => career.HolidaysMissed.Count()), "", atMost: 0);
        report.Figure("rewards besides the battles' pay", rewards.Average(), "a day");
        report.Figure("rewards on the poorest day", rewards.Min(), "", atLeast: 1);
        Collect(report);
        Profiteer(report);
    }

    internal static IEnumerable<Career.Plan> Plans()
    {
        var ships = TestPlayer.ShippedDefinitions.StartShipDefs.FindAll(ship => ship.PremiumPackId == "");
        // Four days, three skills and two shares give 24 plans, with the share changing fastest.
        // The order matters: the index sets the seed and the ship, and other code picks plans by
        // position.
        var kinds = from day in _FirstDays from skill in _Skills from share in _SharesForWeapons select (day, skill, share);
        // Ships are dealt out in turn: with three of them, the plans 0, 3 and 6 get the first.
        // Seeds start at 1.
        return kinds.Select((kind, index) =>
            new Career.Plan((uint)index + 1, ships[index % ships.Count].Id, kind.day, kind.skill, kind.share));
    }

    static Career Play(Career.Plan plan)
    {
        using var career = new Career(plan);
        while (career.Days < Days)
            career.PlayDay();

        // The first entry is skipped, since the table's heading begins with rank 2.
        string ranks = string.Concat(career.BattlesToRank.Values.Skip(1).Select(battles => $"{battles,4} "));
        Console.WriteLine($"  {plan.StartShip.Split('_')[^1],-11} {plan.FirstDay:yyyy-MM-dd}  {plan.Skill,5:0.00}  "
            + $"{plan.ShareForWeapons,7:P0} |{ranks,-35}"
            + $"| {career.Level,5}  {career.DaysOnRookiePath,6} days  {string.Join(" ", career.DaysToSpare)}");
        return career;
    }

    static void Collect(Report report)
    {
        // This is the third plan: the first day in the list, skill 1 and no share for weapons. The
        // comparison of floats is exact because the skill comes from the same literal.
        using var career = new Career(Plans().First(plan => plan.Skill == 1));
        // The cap on days ends the loop even if an item can never be had. The figures below then
        // name what is lacking.
        while (career.Missing.Any() && career.Days < MaxDaysOfCollector)
            career.PlayDay();

        report.Figure("a collector of every ship, weapon and unit plays", career.Days, "days");
        report.Figure($"  and then lacks {string.Join(", ", career.Missing)}".TrimEnd(), career.Missing.Count(), "items", atMost: 0);
    }

    static void Profiteer(Report report)
    {
        using var profiteer = new Profiteer(_FirstDays[^1]);
        var rounds = profiteer.TryAllRounds();
        // Only rounds with a gain are printed, so that each miss of the limit below can be traced
        // to its trade.
        foreach (var (round, gain) in rounds.Where(round => round.Gain > 0))
            Console.WriteLine($"  {round} brings {gain:N0} silver");

        report.Figure("rounds of buying, merging and claiming tried", rounds.Count, "");
        report.Figure("  that make money from nothing", rounds.Count(round => round.Gain > 0), "", atMost: 0);
    }
}
