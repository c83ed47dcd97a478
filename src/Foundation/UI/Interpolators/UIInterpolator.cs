using Vantor.Interface;

namespace Quill.UI.Interpolators;

/// <summary>Applies a driver's fraction to one visible property. Does nothing without its target.</summary>
public abstract class UIInterpolator : Component
{
    float _Fraction;

    /// <summary>Applies 1 minus the fraction.</summary>
    public bool Inverted { get; set; }

    /// <summary>If set, the curve is applied to the fraction first.</summary>
    public Curve? RemapCurve { get; set; }

    /// <summary>If set, this interpolator also receives the fraction: remapped, but not inverted.</summary>
    public UIInterpolator? PassTarget { get; set; }

    public bool Initialized { get; private set; }
    public RectTransform? RectTransform => Transform as RectTransform;

    /// <summary>The last fraction before any changes to it.</summary>
    public float GetFraction() => _Fraction;

    public void SetFraction(float fraction)
    {
        _Fraction = fraction;
        SetInterpolationFraction(RemapCurve?.Evaluate(fraction) ?? fraction);
    }

    public void SetInterpolationFraction(float fraction)
    {
        Initialize();
        PassTarget.IfAlive()?.SetFraction(fraction);
        OnSetInterpolationFraction(Inverted ? 1 - fraction : fraction);
    }

    public void Initialize(bool force = false)
    {
        if (Initialized && !force)
            return;
        Initialized = true;
        OnInitialize();
    }

    protected virtual void OnInitialize() { }

    protected abstract void OnSetInterpolationFraction(float fraction);
}

/// <summary>An interpolator for a component: the given one, or otherwise the one on its own object.</summary>
public abstract class UIInterpolator<TTarget> : UIInterpolator where TTarget : Component
{
    TTarget? _Target;

    public TTarget? TargetOverride { get; set; }

    protected override void OnInitialize() => _Target = TargetOverride.IfAlive() ?? Object.Get<TTarget>();

    protected sealed override void OnSetInterpolationFraction(float fraction)
    {
        if (_Target.IsAlive())
            Apply(_Target, fraction);
    }

    protected abstract void Apply(TTarget target, float fraction);
}
