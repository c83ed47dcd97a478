/*
 * Pointer events only set a target of 0 or 1. Each frame moves the current alpha towards it, and
 * Apply writes that one value to both the highlight and the scale, which is measured from the
 * scale found in the first frame.
 */
using Vantor.Interface;

namespace Zeph.UI.Animations;

/// <summary>Enlarges its object and shows a highlight while the pointer is pressed on it.</summary>
[UnusedByGame]
public sealed class AnimateButtonClick : Widget, IPressHandler
{
    const float SharePerSecond = 25, NearEnough = 0.001f;

    float _TargetAlpha, _CurrentAlpha;
    Vector3 _InitialScale;

    public float MaxScale { get; init; } = 1.1f;
    public required CanvasGroup CanvasGroup { get; init; }

    public void OnPointerDown(PointerEvent pointer) => _TargetAlpha = 1;

    public void OnPointerUp(PointerEvent pointer) => _TargetAlpha = 0;

    protected override void OnFirstFrame()
    {
        _InitialScale = Transform.LocalScale;
        Apply(0);
    }

    protected override void OnFrame()
    {
        float left = _TargetAlpha - _CurrentAlpha;
        // At 0.02 seconds a frame covers half of what is left: 0, 0.5, 0.75. Within 0.001 it takes
        // the target itself, so the difference becomes exactly 0 and the work stops.
        if (left != 0)
            Apply(MathF.Abs(left) > NearEnough ? _CurrentAlpha + left * Maths.Clamp01(FrameSeconds * SharePerSecond) : _TargetAlpha);
    }

    void Apply(float alpha)
    {
        _CurrentAlpha = alpha;
        CanvasGroup.Alpha = alpha;
        Transform.LocalScale = _InitialScale * Maths.Lerp(1, MaxScale, alpha);
    }
}
