/*
 * Sets chosen properties of one rectangle to a linear mix of the same properties of two others.
 * The settings select the properties, and each is written independently of the rest. Both key
 * rectangles are read again at every fraction, so a change in them shows at the next one.
 */
using Vantor.Interface;

namespace Quill.UI.Interpolators;

/// <summary>The properties that a <see cref="UITransformStateInterpolator"/> moves.</summary>
/// <param name="Unclamped">Allows fractions outside 0 to 1, which overshoot.</param>
[UnusedByGame]
public sealed record TransformStateSettings(
    bool InterpolatePivot = false, bool InterpolateOffsetMax = false, bool InterpolateOffsetMin = false, bool InterpolateAnchorsMax = false,
    bool InterpolateAnchorsMin = false, bool InterpolatePosition = false, bool InterpolateLocalScale = false, bool Unclamped = false);

/// <summary>Moves a rectangle between two others that serve as its key positions.</summary>
[UnusedByGame]
public class UITransformStateInterpolator : UIInterpolator
{
    public TransformStateSettings? Settings { get; set; }
    public RectTransform? TargetOverride { get; set; }
    public RectTransform? StartState { get; set; }
    public RectTransform? FinishState { get; set; }

    protected override void OnSetInterpolationFraction(float fraction)
    {
        // An override that is missing or no longer alive gives way to the interpolator's own
        // rectangle. Without settings, a target or either key rectangle, nothing is changed.
        if (Settings is null || (TargetOverride.IfAlive() ?? RectTransform) is not { } target
            || StartState.IfAlive() is not { } start || FinishState.IfAlive() is not { } finish)
            return;

        // Between x = 0 and x = 100, a fraction of 1.2 gives 120 if unclamped, otherwise 100.
        float share = Settings.Unclamped ? fraction : Maths.Clamp01(fraction);
        if (Settings.InterpolatePivot)
            target.Pivot = Vector2.Lerp(start.Pivot, finish.Pivot, share);
        if (Settings.InterpolateOffsetMin)
            target.OffsetMin = Vector2.Lerp(start.OffsetMin, finish.OffsetMin, share);
        if (Settings.InterpolateOffsetMax)
            target.OffsetMax = Vector2.Lerp(start.OffsetMax, finish.OffsetMax, share);
        if (Settings.InterpolateAnchorsMin)
            target.AnchorMin = Vector2.Lerp(start.AnchorMin, finish.AnchorMin, share);
        if (Settings.InterpolateAnchorsMax)
            target.AnchorMax = Vector2.Lerp(start.AnchorMax, finish.AnchorMax, share);
        // Written after the pivot, offsets and anchors, so the position has the last word on where
        // the target ends up. Its depth is 0 whatever the key rectangles have.
        if (Settings.InterpolatePosition)
            target.Position = Vector3.Lerp(start.Position, finish.Position, share).WithZ(0);
        if (Settings.InterpolateLocalScale)
            target.LocalScale = Vector3.Lerp(start.LocalScale, finish.LocalScale, share).WithZ(0);
    }
}
