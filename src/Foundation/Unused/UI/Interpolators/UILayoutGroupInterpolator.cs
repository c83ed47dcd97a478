/*
 * Moves the spacing of a stack layout linearly between two values: from 10 to 20, a fraction of
 * 0.5 gives 15.
 */
using Vantor.Interface;

namespace Quill.UI.Interpolators;

[UnusedByGame]
public class UILayoutGroupInterpolator : UIInterpolator<StackLayout>
{
    /// <summary>If null, the spacing does not change.</summary>
    public (float Start, float Finish)? Spacing { get; set; }

    protected override void Apply(StackLayout target, float fraction)
    {
        if (Spacing is var (start, finish))
            target.Spacing = Maths.Lerp(start, finish, fraction);
    }
}
