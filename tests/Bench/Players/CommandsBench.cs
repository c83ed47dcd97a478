using TamberLib.Simulated;

namespace Zeph.Bench;

/// <summary>The rules of the player's state under random commands with wrong ids, wrong amounts and a clock that jumps both ways.</summary>
[Bench("commands")]
public sealed class CommandsBench : Benchmark
{
    const int Commands = 100_000, FaultsShown = 10;

    public override void Run(Report report)
    {
        var outcome = CommandMonkey.Run(Commands, seed: 2);
        foreach (string fault in outcome.Faults.Take(FaultsShown))
            Console.WriteLine("  " + fault);

        report.Figure("given", Commands, "commands");
        foreach (var (command, count) in outcome.Payments.OrderByDescending(pair => pair.Value))
            report.Figure($"  {command} took something", count, "times");
        report.Figure("a count below 0, or paid and not delivered", outcome.Faults.Count, "commands", atMost: 0);
        report.Figure($"of {outcome.HashesOfReplays.Length} replays in other cultures, those with another hash",
            outcome.HashesOfReplays.Count(hash => hash != outcome.Hash), "replays", atMost: 0);
    }
}
