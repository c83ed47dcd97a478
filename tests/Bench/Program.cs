/*
 * Finds the classes marked as benches and runs those named on the command line, or all of them. A
 * single bench runs in this process; for several, the program starts itself once for each name,
 * and the child then takes the single path. Children report back through their exit code and
 * through one line of output with a fixed beginning. The exit code is 0 only if all limits are
 * kept.
 */
using System.Diagnostics;
using System.Globalization;
using Zeph.Bench;

// The parent recognises a child's summary by this beginning, so writer and reader must share it.
const string MissedAtHalfSpeed = "A machine half as fast would miss as well: ";

// Numbers in switches and figures then look the same on every machine.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
Log.TerminalLevel = LogLevel.Warning;

var benches = GameTypes.MarkedWith<BenchAttribute>().ToDictionary(bench => bench.Mark.Name, bench => bench.Type);
string[] all = [.. benches.Keys.Order(StringComparer.Ordinal)];
// Names end at the first word with two dashes; what follows are switches and their values.
string[] named = [.. args.TakeWhile(word => !word.StartsWith("--", StringComparison.Ordinal))];
if (named.Except(all).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no bench '{unknown}'. There are: {string.Join(", ", all)}.");
    return 1;
}

var chosen = (named.Length > 0 ? named : all).Select(name => (Name: name, Bench: (Benchmark)Activator.CreateInstance(benches[name])!)).ToList();
string[] words = args[named.Length..];
try
{
    var switches = new CommandLine(words);
    // A switch is accepted if any chosen bench mentions it in its Usage. SwitchesOf later gives
    // each child only its own.
    switches.RefuseAllBut(string.Join('\n', chosen.Select(each => each.Bench.Usage).Where(usage => usage != "")));
    if (chosen is [var (name, bench)])
    {
        Console.WriteLine($"\n{name}");
        bench.Switches = switches;
        var report = new Report();
        bench.Run(report);
        Console.WriteLine(report.Missed == 0 ? "\nAll limits are kept." : $"\nLimits missed: {report.Missed}. Is the machine quiet?");
        Console.WriteLine(AtHalfSpeed(report.MissedAtHalfSpeed));
        return report.Missed == 0 ? 0 : 1;
    }
}
catch (PlainException refusal)
{
    Console.Error.WriteLine(refusal.Message);
    return 1;
}

// Each runs in its own process, as fresh as a player's game, since what one leaves in memory would slow down the next.
List<string> missedAtHalfSpeed = [];
// The children run here, one after another, while the list is filled. This also fills
// missedAtHalfSpeed, so that may be printed only afterwards.
List<string> failed = [.. chosen.Where(each => Run(each.Name, SwitchesOf(each.Bench)) != 0).Select(each => each.Name)];
Console.WriteLine(failed.Count == 0 ? "\nAll benches keep their limits." : $"\nLimits are missed by: {string.Join(", ", failed)}.");
Console.WriteLine(AtHalfSpeed(missedAtHalfSpeed));
return failed.Count == 0 ? 0 : 1;

static string AtHalfSpeed(List<string> missed) =>
    missed is [] ? "A machine half as fast would say the same." : MissedAtHalfSpeed + string.Join(", ", missed);

int Run(string name, IEnumerable<string> switches)
{
    var start = new ProcessStartInfo(Environment.ProcessPath!, [name, .. switches]) { RedirectStandardOutput = true };
    using var process = Process.Start(start)!;
    // The output is read to its end before the wait. Otherwise a child could block on a full pipe
    // while the parent waits for it.
    while (process.StandardOutput.ReadLine() is { } line)
    {
        Console.WriteLine(line);
        if (line.StartsWith(MissedAtHalfSpeed, StringComparison.Ordinal))
            missedAtHalfSpeed.Add(line[MissedAtHalfSpeed.Length..]);
    }

    process.WaitForExit();
    return process.ExitCode;
}

// A value follows the fate of the switch before it. Of "--fight 60 --spins 10" the online bench
// gets "--fight 60". The added space prevents "--play" from matching "--players".
IEnumerable<string> SwitchesOf(Benchmark bench)
{
    bool isKnown = false;
    foreach (string word in words)
    {
        if (word.StartsWith("--", StringComparison.Ordinal))
            isKnown = bench.Usage.Contains(word + " ", StringComparison.Ordinal);
        if (isKnown)
            yield return word;
    }
}
