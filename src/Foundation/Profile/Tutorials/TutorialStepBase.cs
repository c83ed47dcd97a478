using System.Collections;
using Quill.Signals;
using Quill.Toolbox;

namespace Zeph.Profile.Tutorials;

/// <summary>
/// One thing that a tutorial teaches; it lasts until its routine ends. Everything that it starts through its own methods ends with it, so
/// that one step cannot show hints or unlock controls during the next.
/// </summary>
public abstract class TutorialStepBase
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    readonly List<Action> _Releases = [];
    readonly string? _StepId;

    public event Action? Failed;

    /// <summary>The name of the step's class, unless set otherwise. A step with an empty id is not reported.</summary>
    public string StepId { get => _StepId ?? GetType().Name; init => _StepId = value; }

    /// <summary>Seconds that a step may wait before its first hint; the controller itself never waits.</summary>
    public float StartDelay { get; init; } = 1.5f;
    public virtual string AnalyticsPostfix => "";

    /// <summary>Called for every step before the first one starts, after dependencies have been injected.</summary>
    public virtual void Setup() { }

    public virtual void Initialize() { }

    public abstract IEnumerator Run();

    /// <summary>
    /// Called when the routine has ended, and again for every step, even those that never ran, when the tutorial is stopped.
    /// </summary>
    public virtual void DeInitialize() { }

    public virtual void Dispose() { }

    internal void Release()
    {
        Action[] releases = [.. _Releases];
        _Releases.Clear();
        foreach (var release in releases)
            release();
    }

    /// <summary>When the routine has ended, the tutorial goes back one step.</summary>
    [UnusedByGame]
    protected void Fail() => Failed?.Invoke();

    protected Routine Start(IEnumerator steps)
    {
        var routine = _VantorEventProvider.Start(steps);
        UntilEnd(routine.Stop);
        return routine;
    }

    /// <summary>Calls back after this many seconds of game time.</summary>
    protected Routine After(float seconds, Action callback) => Start(VantorUtils.DelayedActionTask(seconds, callback));

    protected void EachFrame(Action callback)
    {
        _VantorEventProvider.OnUpdate += callback;
        UntilEnd(() => _VantorEventProvider.OnUpdate -= callback);
    }

    protected void Listen<TSignal>(Action<TSignal> handler)
    {
        _SignalBus.Subscribe(handler, this);
        UntilEnd(() => _SignalBus.UnSubscribeFromAll(this));
    }

    protected void Fire<TSignal>(TSignal signal) => _SignalBus.FireSignal(signal);

    /// <summary>For anything else that must end with the step: takes the action that undoes it.</summary>
    protected void UntilEnd(Action release) => _Releases.Add(release);
}
