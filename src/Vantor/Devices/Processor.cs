using System.Globalization;

namespace Vantor.Devices;

/// <summary>What the system reports about the processor; the name is empty and the frequency 0 where it reports nothing.</summary>
public sealed record Processor(string Name, int Megahertz)
{
    const string LinuxFacts = "/proc/cpuinfo";

    public static Processor OfThisMachine()
    {
        if (!File.Exists(LinuxFacts))
            return new Processor(Environment.GetEnvironmentVariable("PROCESSOR_IDENTIFIER") ?? "", 0);

        var firstCore = File.ReadLines(LinuxFacts).TakeWhile(line => line.Length > 0).ToList();
        float megahertz = float.TryParse(Fact("cpu MHz"), CultureInfo.InvariantCulture, out float told) ? told : 0;
        return new Processor(Fact("model name"), (int)megahertz);

        string Fact(string name) => firstCore.Find(line => line.StartsWith(name, StringComparison.Ordinal))?.Split(':', 2)[^1].Trim() ?? "";
    }
}
