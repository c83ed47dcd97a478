/*
 * Moves the pivot of its rectangle between two points, holding the fraction within 0 to 1 so it
 * cannot overshoot.
 */
namespace Quill.UI.Interpolators;

[UnusedByGame]
public class UIPivotInterpolator : UIInterpolator
{
    public Vector2 StartPivot { get; set; } = new(0.5f);
    public Vector2 FinishPivot { get; set; } = new(0.5f);

    protected override void OnSetInterpolationFraction(float fraction) =>
        RectTransform?.Pivot = Vector2.Lerp(StartPivot, FinishPivot, Maths.Clamp01(fraction));
}
