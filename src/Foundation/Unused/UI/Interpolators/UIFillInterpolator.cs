/*
 * Sets the fill of its target to a linear mix of two states, and does nothing while there is no
 * living target.
 */
using Vantor.Interface;

namespace Quill.UI.Interpolators;

/// <summary>Fills an image, a plate or a ring.</summary>
[UnusedByGame]
public class UIFillInterpolator : UIInterpolator
{
    public IFillable? Target { get; set; }
    public float StartState { get; set; }
    public float FinishState { get; set; }

    protected override void OnSetInterpolationFraction(float fraction) =>
        Target.IfAlive()?.Fill = Maths.Lerp(StartState, FinishState, fraction);
}
