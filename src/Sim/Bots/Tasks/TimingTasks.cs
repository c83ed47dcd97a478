using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Runs for some seconds of game time.</summary>
public abstract class WaitAction : ActionTask
{
    double _StartTime;

    public Status FinishStatus { get; init; } = Status.Success;

    protected abstract float Seconds { get; }

    protected sealed override void OnStart() => _StartTime = Now;

    protected sealed override void OnUpdate()
    {
        if (Now - _StartTime >= Seconds)
            End(FinishStatus is Status.Success);
    }
}

/// <summary>Waits for a time that is drawn once for each bot, and so is part of its character.</summary>
public sealed class WaitRandom : WaitAction, IInitActionTask
{
    float _CurrentWaitTime;

    public Variable<float> MinWaitTime { get; init; } = new(4);
    public Variable<float> MaxWaitTime { get; init; } = new(6);

    protected override float Seconds => _CurrentWaitTime;

    public void Init() => _CurrentWaitTime = Tree.Random.Range(MinWaitTime.Value, MaxWaitTime.Value);
}

/// <summary>Waits for a time that a lesson can replace, even while it runs, through <see cref="AIService.AddOverrideKey"/>.</summary>
public sealed class ZephWait : WaitAction
{
    [Dependency] readonly AIService _AIService = null!;

    public Variable<float> WaitTime { get; init; } = new(1);
    public string OverrideKey { get; init; } = "";

    public override string Info => $"Wait {Seconds:0.#} sec.";

    protected override float Seconds =>
        OverrideKey != "" && _AIService.OverrideKeys.TryGetValue(OverrideKey, out float seconds) ? seconds : WaitTime.Value;
}

/// <summary>Lets its child run only a limited number of times, or not again until some seconds after it has ended.</summary>
public sealed class ZephFilter : Decorator, IDisposable
{
    int _ExecutedCount;
    double _CooledAt;

    public enum Mode { LimitNumberOfTimes, CoolDown }

    public enum Counted { SuccessOrFailure, SuccessOnly, FailureOnly }

    public Mode FilterMode { get; init; } = Mode.CoolDown;
    public Variable<int> MaxCount { get; init; } = new(1);

    /// <summary>Which results count towards <see cref="MaxCount"/>.</summary>
    public Counted Policy { get; init; }
    public Variable<float> CoolDownTime { get; init; } = new(5);

    /// <summary>While the child may not run, the filter counts as absent; otherwise it fails.</summary>
    public bool InactiveWhenLimited { get; init; } = true;

    bool IsLimited => FilterMode is Mode.CoolDown ? Now < _CooledAt : _ExecutedCount >= MaxCount.Value;

    public void Dispose()
    {
        _ExecutedCount = 0;
        _CooledAt = 0;
    }

    protected override Status Execute()
    {
        if (IsLimited)
            return InactiveWhenLimited ? Status.Optional : Status.Failure;

        var status = Child.Tick();
        if (status is Status.Success or Status.Failure)
            _CooledAt = Now + CoolDownTime.Value;
        if ((status, Policy) is (Status.Success, not Counted.FailureOnly) or (Status.Failure, not Counted.SuccessOnly))
            _ExecutedCount++;
        return status;
    }
}
