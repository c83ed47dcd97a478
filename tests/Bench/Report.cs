namespace Zeph.Bench;

/// <summary>Prints figures beside their limits. Machines differ, so each time is also given in units of a fixed loop.</summary>
public sealed class Report
{
    const int LoopLength = 1_000_000;

    ulong _LoopResult;

    public Report()
    {
        LoopMilliseconds = Measure.Time(FixedLoop, 50).Best;
        Console.WriteLine($"The fixed loop takes {LoopMilliseconds:0.000} ms here.");
    }

    public double LoopMilliseconds { get; }
    public int Missed { get; private set; }

    public void Time(string what, double milliseconds, double? atMost = null) =>
        Print(what, $"{Short(milliseconds)} ms = {Short(milliseconds / LoopMilliseconds)} loops", milliseconds, atMost, null);

    public void Figure(string what, double value, string unit, double? atMost = null, double? atLeast = null) =>
        Print(what, $"{Short(value)} {unit}", value, atMost, atLeast);

    public void NoAllocation(string what, Action warmWork) => Figure($"{what}: allocated", Measure.Allocated(warmWork), "bytes", atMost: 0);

    static string Short(double value) =>
        Math.Abs(value) >= 100 || value == 0 ? value.ToString("N0") : Math.Round(value, Digits(value)).ToString("0.###############");

    static int Digits(double value) => Math.Min(2 - (int)Math.Floor(Math.Log10(Math.Abs(value))), 15);

    void Print(string what, string figure, double value, double? atMost, double? atLeast)
    {
        bool missed = value > atMost || value < atLeast || double.IsNaN(value);
        Missed += missed ? 1 : 0;
        string limit = (atLeast, atMost) switch
        {
            ({ } least, { } most) => $"{Short(least)} to {Short(most)}",
            ({ } least, _) => $"at least {Short(least)}",
            (_, { } most) => $"at most {Short(most)}",
            _ => "",
        };
        Console.WriteLine($"  {what,-62} {figure,-36} {limit}{(missed ? "   MISSED" : "")}".TrimEnd());
    }

    void FixedLoop()
    {
        ulong bits = _LoopResult;
        for (int i = 0; i < LoopLength; i++)
            bits = bits * 6364136223846793005 + 1442695040888963407;
        _LoopResult = bits;
    }
}
