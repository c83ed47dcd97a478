using System.Globalization;
using Zeph.Bench;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
Log.TerminalLevel = LogLevel.Warning;

var benches = GameTypes.MarkedWith<BenchAttribute>().ToDictionary(bench => bench.Mark.Name, bench => bench.Type);
string[] all = [.. benches.Keys.Order(StringComparer.Ordinal)];
string[] named = [.. args.TakeWhile(word => !word.StartsWith("--", StringComparison.Ordinal))];
if (named.Except(all).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no bench '{unknown}'. There are: {string.Join(", ", all)}.");
    return 1;
}

var chosen = (named.Length > 0 ? named : all).Select(name => (name, Bench: (Benchmark)Activator.CreateInstance(benches[name])!)).ToList();
var report = new Report();
try
{
    var switches = new CommandLine(args[named.Length..]);
    switches.RefuseAllBut(string.Join('\n', chosen.Select(each => each.Bench.Usage).Where(usage => usage != "")));
    foreach (var (name, bench) in chosen)
    {
        Console.WriteLine($"\n{name}");
        bench.Switches = switches;
        bench.Run(report);
    }
}
catch (PlainException refusal)
{
    Console.Error.WriteLine(refusal.Message);
    return 1;
}

Console.WriteLine(report.Missed == 0 ? "\nAll limits are kept." : $"\nLimits missed: {report.Missed}. Is the machine quiet?");
return report.Missed == 0 ? 0 : 1;
