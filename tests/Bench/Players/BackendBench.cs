/*
 * Puts the backend through replayed careers, process kills and invalid requests by way of
 * BackendTrials, and reports the counts, with limits on repeated requests and on memory growth.
 */
using Quill.Tests;

namespace Zeph.Bench;

/// <summary>The backend over real sockets: whole careers, process kills in the middle of batches, and invalid data.</summary>
[Bench("backend")]
public sealed class BackendBench : Benchmark
{
    const int Days = 90, DaysOneByOne = 7, Kills = 30, HostileRequests = 100_000;
    const double Megabyte = 1024 * 1024, MaxGrowthMegabytes = 8;

    public override void Run(Report report)
    {
        Log.TerminalLevel = LogLevel.Error;
        var plans = CareerBench.Plans().ToList();
        report.Figure($"{plans.Count} careers replayed to the same hash",
            plans.Sum(plan => BackendTrials.PlayCareer(plan, Days)), "commands");
        // The last plan is played again for fewer days, as a batch for each command means far more
        // requests.
        report.Figure("  and one with a batch for each command",
            BackendTrials.PlayCareer(plans[^1], DaysOneByOne, oneByOne: true), "commands");

        var (commands, repeated) = BackendTrials.Kill(Kills);
        report.Figure($"kept once each through {Kills} kills", commands, "commands");
        // At least one repeated request for each kill shows that the kills struck while requests
        // were unanswered.
        report.Figure("  for which were sent again", repeated, "requests", atLeast: Kills);

        long halfway = 0, end = 0;
        // The first half fills caches and pools, so only growth after it counts. Both readings
        // force a collection first, which leaves out garbage.
        var outcomes = BackendTrials.Fuzz(HostileRequests, () => halfway = GC.GetTotalMemory(true), () => end = GC.GetTotalMemory(true));
        Console.WriteLine($"  {string.Join(", ", outcomes.Select(outcome => $"{outcome.Key} {outcome.Value}"))}");
        report.Figure($"growth in the second half of {HostileRequests:N0} hostile requests",
            (end - halfway) / Megabyte, "MB", MaxGrowthMegabytes);
    }
}
