using System.Diagnostics;

namespace Vantor;

/// <summary>The steps of a frame, in their order.</summary>
public enum FramePhase
{
    Input, FirstFrames, Initialisation, Updates, FixedSteps, Simulation, LateUpdates, Destruction, Layout, Drawing, Showing,
}

/// <summary>Processor time of the last finished frame, step by step, in milliseconds.</summary>
public sealed class FrameTimes
{
    static readonly int _PhaseCount = Enum.GetValues<FramePhase>().Length;

    readonly double[] _Running = new double[_PhaseCount];
    readonly double[] _Finished = new double[_PhaseCount];
    long _Mark;

    public double this[FramePhase phase] => _Finished[(int)phase];
    public double Total => _Finished.Sum();

    internal void BeginFrame() => _Mark = Stopwatch.GetTimestamp();

    internal void End(FramePhase phase)
    {
        long now = Stopwatch.GetTimestamp();
        _Running[(int)phase] = Stopwatch.GetElapsedTime(_Mark, now).TotalMilliseconds;
        _Mark = now;
    }

    internal void EndFrame() => _Running.CopyTo(_Finished, 0);
}
