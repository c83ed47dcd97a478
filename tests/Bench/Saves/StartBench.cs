using System.Diagnostics;
using System.Text.RegularExpressions;
using TamberLib.Simulated;
using TamberLib.Tables.Defs;

namespace Zeph.Bench.Saves;

/// <summary>From the start of the process to the port, in the build that players run, on a profile that owns everything.</summary>
[Bench("start")]
sealed partial class StartBench : Benchmark
{
    const int Starts = 5;

    [GeneratedRegex(@"^Ready ([\d.]+) s")]
    static partial Regex ReadyLine { get; }

    public override void Run(Report report)
    {
        // A data folder is locked while it is open, so the game gets one inside ours.
        using var outer = DataFolder.Temporary();
        string folder = Directory.CreateDirectory(outer.PathOf("data")).FullName;
        RichPlayer.SaveIn(folder, Definitions.Load(ContentFiles.Shipped));
        double[] seconds = [.. Enumerable.Range(0, Starts).Select(_ => SecondsToPort(folder))];

        report.Figure("start to port, the first time", seconds[0], "s");
        report.WaitingTime("start to port", Timing.Of(seconds).Median * 1000, atMost: 2000);
    }

    static double SecondsToPort(string folder)
    {
        string play = Path.Combine(ContentFiles.Shipped.Root, "..", "play");
        string picture = Path.Combine(folder, "port.png");
        string[] words = ["--context", "menu", "--data", folder, "--size", "1280x720", "--quality", "0", "--after", "4", "--shot", picture];
        var ready = new ProcessStartInfo(play, words) { RedirectStandardOutput = true }.Run()
            .Select(line => ReadyLine.Match(line))
            .First(match => match.Success);
        return double.Parse(ready.Groups[1].Value);
    }
}
