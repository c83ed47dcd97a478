using System.Globalization;
using Zeph.Bench;
using Zeph.Bench.Saves;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
Log.TerminalLevel = LogLevel.Warning;
if (args is [SavingPlayer.Switch, var folder])
    return SavingPlayer.PlayUntilKilled(folder);

var benches = GameTypes.MarkedWith<BenchAttribute>().ToDictionary(bench => bench.Mark.Name, bench => bench.Type);
string[] all = [.. benches.Keys.Order(StringComparer.Ordinal)];
if (args.Except(all).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no bench '{unknown}'. There are: {string.Join(", ", all)}.");
    return 1;
}

var report = new Report();
foreach (string name in args.Length > 0 ? args : all)
{
    Console.WriteLine($"\n{name}");
    ((Benchmark)Activator.CreateInstance(benches[name])!).Run(report);
}

Console.WriteLine(report.Missed == 0 ? "\nAll limits are kept." : $"\nLimits missed: {report.Missed}. Is the machine quiet?");
return report.Missed == 0 ? 0 : 1;
