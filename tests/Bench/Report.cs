namespace Zeph.Bench;

/// <summary>
/// Prints figures beside their limits. Processor time is judged in yardsticks, so that every machine gives the same verdict.
/// </summary>
public sealed class Report
{
    public Report() =>
        Console.WriteLine($"A yardstick takes {Short(Yardstick.Milliseconds)} ms here. In brackets: on a machine half as fast.");

    public Yardstick Yardstick { get; } = new();
    public int Missed { get; private set; }

    /// <summary>Limits that are met here, but would be missed on a machine half as fast.</summary>
    public List<string> MissedAtHalfSpeed { get; } = [];

    /// <param name="atMost">In yardsticks.</param>
    public void Time(string what, double milliseconds, double? atMost = null)
    {
        Yardstick.ReadUnlessFresh();
        double yardsticks = milliseconds / Yardstick.Milliseconds;
        Print(what, $"{WithHalfSpeed(milliseconds)} ms = {Short(yardsticks)} yardsticks", yardsticks, atMost, null);
    }

    /// <summary>A time that the player has to wait, much of it for the disk, so it must be short on any machine.</summary>
    /// <param name="atMost">In milliseconds.</param>
    public void WaitingTime(string what, double milliseconds, double atMost)
    {
        Print(what, $"{WithHalfSpeed(milliseconds)} ms", milliseconds, atMost, null);
        if (milliseconds <= atMost && 2 * milliseconds > atMost)
            MissedAtHalfSpeed.Add(what);
    }

    public void Figure(string what, double value, string unit, double? atMost = null, double? atLeast = null) =>
        Print(what, $"{Short(value)} {unit}", value, atMost, atLeast);

    public void NoAllocation(string what, Action warmWork) => Figure($"{what}: allocated", Measure.Allocated(warmWork), "bytes", atMost: 0);

    static string WithHalfSpeed(double milliseconds) => $"{Short(milliseconds)} ({Short(2 * milliseconds)})";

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
        Console.WriteLine($"  {what,-62} {figure,-40} {limit}{(missed ? "   MISSED" : "")}".TrimEnd());
    }
}
