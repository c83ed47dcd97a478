using System.Diagnostics;

namespace Zeph.Bench;

/// <summary>Milliseconds of single runs.</summary>
public readonly record struct Timing(double Best, double Median, double Slowest)
{
    public static Timing Of(IEnumerable<double> milliseconds)
    {
        double[] sorted = [.. milliseconds.Order()];
        return new Timing(sorted[0], sorted[sorted.Length / 2], sorted[^1]);
    }
}

public static class Measure
{
    /// <summary>Enough for the compiler, which optimises a method in the background some time after it has become hot.</summary>
    static readonly TimeSpan _WarmUp = TimeSpan.FromSeconds(0.7);

    /// <summary>Warms the work up, then times each run.</summary>
    public static Timing Time(Action work, int runs = 200)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < _WarmUp)
            work();

        double[] times = new double[runs];
        for (int i = 0; i < runs; i++)
            times[i] = Once(work);
        return Timing.Of(times);
    }

    public static double Once(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Total bytes that the runs of warmed-up work allocate on this thread.</summary>
    public static long Allocated(Action work, int runs = 100)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < runs; i++)
            work();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
