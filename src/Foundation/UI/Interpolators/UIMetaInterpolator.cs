namespace Quill.UI.Interpolators;

/// <summary>Reshapes a fraction for a list of interpolators.</summary>
public abstract class UIMetaInterpolator : UIInterpolator
{
    public List<UIInterpolator> Interpolators { get; init; } = [];

    /// <summary>As <see cref="UIInterpolatorGroup.GatherInterpolators"/>, but only from active objects.</summary>
    public bool GatherInterpolators { get; set; } = true;

    protected override void OnGather() => Initialize();

    protected override void OnInitialize()
    {
        // A list on the same object may hold this one, and the two would call each other for ever.
        var found = Object.FindAll<UIInterpolator>(Scope.Descendants)
            .Where(other => other.Object != Object || other is not (UIInterpolatorGroup or UIMetaInterpolator));
        if (GatherInterpolators)
            InterpolatorLists.Gather(this, Interpolators, found);
        GatherInterpolators = false;
    }

    protected override void OnSetInterpolationFraction(float fraction)
    {
        float processed = ProcessFraction(fraction);
        for (int i = 0; i < Interpolators.Count; i++)
            Interpolators[i].IfAlive()?.SetFraction(processed);
    }

    protected virtual float ProcessFraction(float fraction) => Maths.Clamp01(fraction);
}

public class UICurveMetaInterpolator : UIMetaInterpolator
{
    public Curve Curve { get; set; } = Curve.EaseInOut();

    protected override float ProcessFraction(float fraction) => Maths.Clamp01(Curve.Evaluate(fraction));
}
