namespace Vantor.Tests;

/// <summary>Measures what running code leaves to the collector.</summary>
static class Garbage
{
    const int Runs = 4;

    /// <summary>
    /// The bytes that each run leaves. The runtime itself and lists that outgrow their capacity add some now and then, so the smallest of a
    /// few runs counts.
    /// </summary>
    public static long OfEvery(Action run)
    {
        long least = long.MaxValue;
        for (int i = 0; i < Runs && least > 0; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            run();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
