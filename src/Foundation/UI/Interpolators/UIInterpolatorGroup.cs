namespace Quill.UI.Interpolators;

/// <summary>Hands a fraction on to a list of interpolators.</summary>
public class UIInterpolatorGroup : UIInterpolator
{
    public List<UIInterpolator> Interpolators { get; init; } = [];

    /// <summary>
    /// If true, the interpolators on its object and its descendants are appended once, before the first use. If false, the list stays as it
    /// is.
    /// </summary>
    public bool GatherInterpolators { get; set; } = true;

    protected override void OnGather() => Initialize();

    protected override void OnInitialize()
    {
        if (GatherInterpolators)
            InterpolatorLists.Gather(this, Interpolators, Object.FindAll<UIInterpolator>(Scope.Descendants, inactiveToo: true));
        GatherInterpolators = false;
    }

    protected override void OnSetInterpolationFraction(float fraction)
    {
        for (int i = 0; i < Interpolators.Count; i++)
            Interpolators[i].IfAlive()?.SetFraction(FractionOf(i, fraction));
    }

    protected virtual float FractionOf(int index, float fraction) => fraction;
}

static class InterpolatorLists
{
    /// <summary>Interpolators listed explicitly keep their order, before all those that were found.</summary>
    public static void Gather(UIInterpolator owner, List<UIInterpolator> listed, IEnumerable<UIInterpolator> found)
    {
        var all = listed.Concat(found).Distinct().Where(interpolator => interpolator.IsAlive() && interpolator != owner).ToList();
        listed.Clear();
        listed.AddRange(all);
    }
}
