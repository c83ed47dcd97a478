namespace Quill.UI.Interpolators;

/// <summary>Plays its interpolators one after another, each over its own slice of the way.</summary>
[UnusedByGame]
public class UISequenceInterpolatorGroup : UIInterpolatorGroup
{
    protected override float FractionOf(int index, float fraction) => Interpolators.Count * fraction - index;
}
