using System.Collections;

namespace Quill.UI.Interpolators;

/// <summary>
/// Moves one number towards a target, usually 0 for hidden and 1 for shown, and passes each value to the <see cref="UIInterpolatorGroup"/>
/// on its object. It uses no time while at rest.
/// </summary>
public abstract class UIInterpolatorDriver : Component
{
    protected const float FinestStep = 1.5e-5f;

    float _TargetFraction;
    Routine? _CurrentUpdateFractionTask;
    Action? _Callback;
    bool _Initialized;

    /// <summary>The value set in a template is the initial state.</summary>
    public float TargetFraction { get => _TargetFraction; init => _TargetFraction = value; }
    public bool PlayOnAwake { get; set; }

    /// <summary>Swings between both ends for ever, and never completes.</summary>
    public bool Loop { get; set; }
    public bool UnscaledDeltaTime { get; set; } = true;
    public float CurrentFraction { get; private set; }
    public UIInterpolatorGroup? Interpolator { get; private set; }

    /// <summary>Whether a transition is under way; this hides the component's own property of that name.</summary>
    public new bool IsRunning => _CurrentUpdateFractionTask is not null;

    /// <summary>The last value passed to the group, or -1 without a group.</summary>
    public float InterpolatedFraction => Interpolator?.GetFraction() ?? -1;

    protected float AnimationTimeScale { get; private set; } = 1;
    protected float DeltaTime => UnscaledDeltaTime ? App.Clock.RealDeltaTime : App.Clock.FrameDeltaTime;

    /// <summary>How close to the target counts as arrived.</summary>
    protected virtual float Epsylon => FinestStep;

    /// <param name="callback">Called once, when the transition completes or is skipped. Replaces an earlier callback that is still
    /// waiting.</param>
    public void SetTargetFraction(float target, Action? callback = null, bool resetTimeScale = true)
    {
        _Callback = callback;
        if (resetTimeScale)
            AnimationTimeScale = 1;
        if (target == _TargetFraction)
            return;

        _TargetFraction = target;
        WakeUp();
    }

    /// <summary>Moves to 1 for on and to 0 for off, which is all that most callers need.</summary>
    public void Steer(bool on, bool immediate = false)
    {
        SetTargetFraction(on ? 1 : 0);
        if (immediate)
            SnapToTarget();
    }

    public void SnapToTarget()
    {
        CurrentFraction = _TargetFraction;
        ProcessSnap();
        EndTask();
        ApplyFraction();

        var callback = _Callback;
        _Callback = null;
        callback?.Invoke();
    }

    /// <summary>Holds until the next target that resets it.</summary>
    [UnusedByGame]
    public void SetAnimationSpeed(float speed) => AnimationTimeScale = speed;

    public void Initialize()
    {
        if (_Initialized)
            return;
        _Initialized = true;
        OnInitialize();
    }

    /// <summary>On an inactive object the transition waits until the object is active again.</summary>
    public void WakeUp()
    {
        if (Object.ActiveInHierarchy && _CurrentUpdateFractionTask is not { IsPending: true })
            _CurrentUpdateFractionTask = Start(UpdateFractionTask());
    }

    protected abstract float GetNextFraction();

    protected virtual IEnumerator UpdateFractionTask()
    {
        yield return Wait.NextFrame;
        while (!(CheckTransitionComplete() && TryEndUpdateTask()))
        {
            CurrentFraction = GetNextFraction();
            ApplyFraction();
            yield return Wait.NextFrame;
        }

        SnapToTarget();
    }

    protected virtual bool CheckTransitionComplete() => MathF.Abs(CurrentFraction - _TargetFraction) < Epsylon;

    protected virtual bool TryEndUpdateTask()
    {
        if (Loop)
            ProcessLoop();
        return !Loop;
    }

    protected virtual void OnInitialize() => Interpolator = Object.Get<UIInterpolatorGroup>();

    protected virtual void ApplyFraction()
    {
        Initialize();
        Interpolator.IfAlive()?.SetFraction(CurrentFraction);
    }

    protected virtual void ProcessSnap() { }

    protected virtual void ProcessLoop() => SetTargetFraction(1 - _TargetFraction, _Callback, resetTimeScale: false);

    protected override void OnCreated()
    {
        SnapToTarget();
        if (PlayOnAwake)
            SetTargetFraction(1);
    }

    protected override void OnEnabled() => WakeUp();

    protected override void OnDisabled() => EndTask();

    void EndTask()
    {
        Stop(_CurrentUpdateFractionTask);
        _CurrentUpdateFractionTask = null;
    }
}
