using System.Globalization;
using Quill.Demo;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args is not (["demo"] or ["demo", "--fast"]))
{
    Console.Error.WriteLine("Usage: dotnet run --project src/Servers -- demo [--fast]");
    Console.Error.WriteLine("  demo     plays a scripted match of one human and nine bots in the terminal");
    Console.Error.WriteLine("  --fast   does not wait for the clock");
    return 1;
}

bool fast = args.Contains("--fast") || Console.IsOutputRedirected;
SeededRandom.Shared = new SeededRandom(Random.Shared.NextInt64());
using var demo = new DemoMatch(Console.Out);
while (demo.Step())
{
    if (!fast)
        Thread.Sleep(LocalMatch.StepMs);
}

return 0;
