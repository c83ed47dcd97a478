/*
 * Samples the frame rate on every update from the start signal until 60 seconds of game time have
 * passed, the tutorial is skipped or the service is unloaded, and then fires the average as a
 * signal. _EndTime doubles as the flag for a running measurement and is null otherwise.
 */
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.DebugTools;

namespace Zeph.Presentation;

/// <summary>Reports the mean frame rate of the first lesson's first minute, or of as much of it as was played.</summary>
public sealed class TutorialScenePerformanceService : ILoadableService, IUnloadableService
{
    const double MeasuredSeconds = 60;

    [Dependency] readonly FPSCounterService _FPSCounter = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    ScenePerformanceData _Samples;
    double? _EndTime;

    public void Load()
    {
        _SignalBus.Subscribe<StartTutorialScenePerformanceSignal>(_ => Start(), this);
        _SignalBus.Subscribe<SkipTutorialSignal>(_ => Stop(), this);
    }

    public void Unload() => Stop();

    void Start()
    {
        // A repeated start signal must not subscribe Sample twice or move the end.
        if (_EndTime is not null)
            return;
        _EndTime = Clock.Current.GameTime + MeasuredSeconds;
        _VantorEventProvider.OnUpdate += Sample;
    }

    void Sample()
    {
        _Samples.Sample(_FPSCounter.CurrentFPS, ping: 0);
        if (Clock.Current.GameTime >= _EndTime)
            Stop();
    }

    void Stop()
    {
        // Whichever ending comes first reports; a later one finds null and sends nothing.
        if (_EndTime is null)
            return;
        _EndTime = null;
        _VantorEventProvider.OnUpdate -= Sample;
        _SignalBus.FireSignal(new InitialFPSLevelSignal(_Samples.AvgFps));
    }
}
