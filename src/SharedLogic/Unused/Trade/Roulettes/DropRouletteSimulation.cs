using TamberLib.State;
using TamberLib.Tables.Defs;

namespace TamberLib.Trade.Roulettes;

/// <summary>
/// The designers' tool for a roulette: spins fresh copies with the game's own spin and dice, and writes reports of the results. It changes
/// no profile. Its random numbers continue from one run to the next.
/// </summary>
[UnusedByGame]
public sealed class DropRouletteSimulation(Definitions defs)
{
    int _RandomSeed;

    /// <summary>The number of spins in each pass.</summary>
    public int RotationCount { get; init; } = 1;

    /// <summary>The passes, each on a fresh roulette.</summary>
    public int SimulationCount { get; init; } = 1;

    public RouletteType RouletteType { get; init; }
    public int TargetSeason { get; init; } = 1;

    /// <summary>The chances are recorded before this spin.</summary>
    public int SnapshotRotation { get; init; } = 1;

    /// <summary>The folder for reports whose paths are not absolute.</summary>
    public string ReportFolder { get; init; } = ".";

    public string RawSimulationFilePath { get; init; } = "Simulation.csv";
    public string AggregatedSimulationFilePath { get; init; } = "SimulationAggregated.csv";
    public string SnapshotTargetRollFilePath { get; init; } = "SnapshotTargetRoll.csv";

    /// <summary>Simulates and writes the three reports.</summary>
    /// <returns>Null, after a warning, when the season has no such roulette.</returns>
    public SimulationResult? OnSimulate()
    {
        if (Simulate() is not { } result)
            return null;
        Directory.CreateDirectory(ReportFolder);
        File.WriteAllLines(Path.Combine(ReportFolder, RawSimulationFilePath), result.RawReport());
        File.WriteAllLines(Path.Combine(ReportFolder, AggregatedSimulationFilePath), result.AggregatedReport());
        File.WriteAllLines(Path.Combine(ReportFolder, SnapshotTargetRollFilePath), result.SnapshotReport(SnapshotRotation));
        Log.Info("OnSimulate called");
        return result;
    }

    /// <inheritdoc cref="OnSimulate" path="/returns"/>
    public SimulationResult? Simulate()
    {
        if (CreateFreshRouletteState() is not { } first)
            return null;

        var result = new SimulationResult(first.Slots.ConvertAll(slot => new OddsTally(slot)));
        for (int pass = 1; pass <= SimulationCount; pass++)
            RunPass(pass, CreateFreshRouletteState()!, result);
        return result;
    }

    public DropRouletteState? CreateFreshRouletteState()
    {
        if (defs.DropRouletteDefs.Find(def => def.Type == RouletteType && def.SeasonId == TargetSeason) is { } roulette)
            return DropRouletteState.Fresh(roulette.Id, defs.DropRoulettePoolDefs.Where(prize => prize.DropRouletteId == roulette.Id));
        Log.Warning($"No Roulette available for the Season {TargetSeason}");
        return null;
    }

    public static IEnumerable<TargerRollSnapshot> MakeRouletteSnapshot(int pass, DropRouletteState roulette)
    {
        if (!roulette.DropRouletteHasRewards)
            throw new ArgumentException("No Roulette has been rewarded");
        var chances = RouletteSpin.NextChances(roulette);
        return roulette.Slots.Zip(chances, (slot, chance) => new TargerRollSnapshot(pass, slot, slot.LastTakenRoll, chance));
    }

    public decimal Random() => RandomModule.Draw(ref _RandomSeed);

    void RunPass(int pass, DropRouletteState roulette, SimulationResult result)
    {
        OrderedDictionary<string, SimulationSlotResult> drops = [];
        for (int spin = 1; spin <= RotationCount; spin++)
        {
            if (spin == SnapshotRotation)
                result.Snapshots.AddRange(MakeRouletteSnapshot(pass, roulette));

            var shown = RouletteSpin.NextChances(roulette);
            var won = RouletteSpin.RotateRoulette(roulette, grant: _ => { }, Random);
            foreach (var (index, slot) in roulette.Slots.Index())
                result.Odds[index].Count(shown[index], won.Contains(slot));
            foreach (var slot in won)
            {
                drops.TryAdd(slot.Id, new SimulationSlotResult(pass, slot, FirstAppearance: spin));
                drops[slot.Id].Sum++;
            }
        }

        result.Drops.AddRange(drops.Values);
    }
}
