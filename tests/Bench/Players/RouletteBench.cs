/*
 * Runs the shipped roulette through many simulated passes and judges, for each prize, how far the
 * number won lies from the number that the displayed odds promised. Switches choose the season,
 * type and size of the simulation, and whether its reports are written to a folder.
 */
using TamberLib;
using TamberLib.Trade.Roulettes;

namespace Zeph.Bench;

/// <summary>Spins a roulette very often, and compares the prizes with the odds that its rules window showed before each spin.</summary>
[Bench("roulette")]
public sealed class RouletteBench : Benchmark
{
    /// <summary>
    /// Luck alone moves the counts a little, so a prize may stray this many deviations before it
    /// counts as a miss.
    /// </summary>
    const double DeviationsOfLuck = 4;

    public override string Usage => """
          --season N         the roulette's season, 1 unless told
          --premium          its premium roulette
          --spins N          the spins of one pass, 80 unless told
          --passes N         the passes, each on a fresh roulette, 1250 unless told
          --snapshot N       the spin before which the report notes all chances
          --reports DIR      write the three reports into this folder
        """;

    public override void Run(Report report)
    {
        string? folder = Switches.Value("--reports");
        var simulation = new DropRouletteSimulation(TestPlayer.ShippedDefinitions)
        {
            TargetSeason = Switches.Number<int>("--season") ?? 1,
            RouletteType = Switches.Has("--premium") ? RouletteType.Premium : RouletteType.Normal,
            RotationCount = Switches.Number<int>("--spins") ?? 80,
            SimulationCount = Switches.Number<int>("--passes") ?? 1250,
            SnapshotRotation = Switches.Number<int>("--snapshot") ?? 1,
            ReportFolder = folder ?? "",
        };
        // A null result means an unknown season. The exception ends the bench, and the main
        // program prints its message without a stack trace.
        var result = (folder is null ? simulation.Simulate() : simulation.OnSimulate())
            ?? throw new PlainException($"There is no season {simulation.TargetSeason}.");

        // The cast comes before the product, which could overflow an int with large switches. The
        // defaults give 80 × 1250 = 100,000 spins.
        report.Figure("spins", (double)simulation.RotationCount * simulation.SimulationCount, "");
        foreach (var tally in result.Odds)
        {
            string prize = $"{tally.Slot.Item.ItemTypeId} x{tally.Slot.Item.Amount}: won {tally.Won}, shown {tally.Promised:0}";
            // The absolute value makes a prize that is won too often as bad as one won too rarely.
            report.Figure(prize, Math.Abs(tally.Deviation), "deviations", DeviationsOfLuck);
        }
    }
}
