using System.Diagnostics;

namespace Zeph.DebugTools;

/// <summary>Keeps the processor busy in every frame, to simulate a slower machine.</summary>
sealed class CPULagger
{
    public const int MaxLag = 100;

    public CPULagger(App app) => app.Frame += Spin;

    /// <summary>Milliseconds a frame.</summary>
    public int Lag { get; set; }

    void Spin()
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < Lag)
            Thread.SpinWait(100);
    }
}
