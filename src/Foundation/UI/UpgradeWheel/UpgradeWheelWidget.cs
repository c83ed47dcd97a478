using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Zeph.UI.UpgradeWheel;

/// <summary>
/// A round chart of a few shares, which can also be spun like a wheel of luck. The shares are arranged clockwise from the bottom; the arrow
/// is at the top.
/// </summary>
public sealed class UpgradeWheelWidget : Widget
{
    const float StartAngle = 180, FullTurn = 360;
    const float TurnsToStart = 3.5f;

    /// <summary>Fast enough for the shares to reach their new sizes before a spin that follows the change has ended.</summary>
    const float AngleDampingFactor = 5;
    const float Arrived = 0.001f;

    readonly List<UpgradeWheelSegment> _Segments = [];
    readonly float[] _Targets;

    /// <param name="looks">The colour of each share, and its icon, if any.</param>
    public UpgradeWheelWidget(IElement parent, float diameter, float thickness, params (Color Color, string? Icon)[] looks)
    {
        parent.Box("wheel").Sized(diameter).Add(this);
        var rotor = this.Box("rotor").Sized(diameter);
        RotationInterpolator = new UIRotationInterpolator { FinishRotation = Vector3.Zero };
        RotationDriver = rotor.DrivenBy(new UICurveInterpolatorDriver(), RotationInterpolator);
        _Targets = new float[looks.Length];
        foreach (var (color, icon) in looks)
            _Segments.Add(new UpgradeWheelSegment(rotor, diameter, thickness, color, icon));
    }

    /// <summary>Raised when another share has reached the arrow during a spin.</summary>
    public event Action? Passed;

    public float SpinDuration { get; set; } = 2.75f;
    public float RestoreDuration { get; set; } = 0.75f;
    public UIRotationInterpolator RotationInterpolator { get; }
    public UICurveInterpolatorDriver RotationDriver { get; }
    public IReadOnlyList<UpgradeWheelSegment> Segments => _Segments;
    public IReadOnlyList<float> TargetAngleFractions => _Targets;

    /// <summary>How far the wheel has turned clockwise, in degrees.</summary>
    public float Angle => -Maths.Lerp(
        RotationInterpolator.StartRotation.Z, RotationInterpolator.FinishRotation.Z, RotationDriver.CurrentFraction);

    /// <summary>The highlighted share, from the start of a spin until the wheel is restored.</summary>
    public int? Highlighted { get; private set; }

    /// <param name="immediate">Whether to skip the animation to the new sizes.</param>
    /// <param name="normalize">Treats the values as weights, whose sum must be above 0.</param>
    public void SetProbabilities(IReadOnlyList<float> probabilities, bool immediate, bool normalize = false)
    {
        float sum = normalize ? probabilities.Sum() : 1;
        foreach (var (index, segment) in _Segments.Index())
        {
            _Targets[index] = probabilities[index] / sum;
            if (immediate)
                segment.Fraction = _Targets[index];
        }
        Draw(seconds: 0);
    }

    /// <summary>Turns the wheel a few times and stops with this point of the chart, from 0 to 1, under the arrow.</summary>
    public void Spin(float resultFraction, Action? finishCallback = null)
    {
        Highlighted = SegmentUnderArrow();
        Turn(Angle, FullTurn * (TurnsToStart - resultFraction), SpinDuration, Curve.EaseOut(3), finishCallback);
    }

    /// <summary>Ends the current spin, and sets the shares to their new sizes.</summary>
    public void Skip()
    {
        foreach (var (index, segment) in _Segments.Index())
            segment.Fraction = _Targets[index];
        RotationDriver.SnapToTarget();
    }

    /// <summary>Turns the wheel back to its initial position, and removes the highlight.</summary>
    public void Restore(Action? finishCallback = null)
    {
        Highlighted = null;
        float start = Angle % FullTurn;
        Turn(start, 0, start == 0 ? 0 : RestoreDuration, Curve.EaseInOut(), finishCallback);
    }

    /// <summary>Null if the arrow is over a part of the circle without a share.</summary>
    public int? SegmentUnderArrow()
    {
        float point = (StartAngle - Angle) / FullTurn;
        point -= MathF.Floor(point);
        foreach (var (index, segment) in _Segments.Index())
        {
            point -= segment.Fraction;
            if (point < 0)
                return index;
        }

        return null;
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < _Segments.Count; i++)
        {
            float fraction = Maths.Lerp(_Segments[i].Fraction, _Targets[i], Maths.Clamp01(AngleDampingFactor * FrameSeconds));
            _Segments[i].Fraction = MathF.Abs(fraction - _Targets[i]) < Arrived ? _Targets[i] : fraction;
        }
    }

    protected override void OnLateFrame()
    {
        FollowArrow();
        Draw(FrameSeconds);
    }

    void Turn(float start, float end, float seconds, Curve curve, Action? finishCallback)
    {
        RotationDriver.TransitionTime = seconds;
        RotationDriver.Curve = curve;
        RotationDriver.SetTargetFraction(0);
        RotationInterpolator.StartRotation = new Vector3(0, 0, -start);
        RotationInterpolator.FinishRotation = new Vector3(0, 0, -end);
        RotationDriver.SnapToTarget();
        RotationDriver.SetTargetFraction(1, finishCallback);
    }

    void FollowArrow()
    {
        if (Highlighted is null || SegmentUnderArrow() is not { } under || under == Highlighted)
            return;
        Highlighted = under;
        Passed?.Invoke();
    }

    void Draw(float seconds)
    {
        float from = -StartAngle;
        for (int i = 0; i < _Segments.Count; i++)
        {
            _Segments[i].Draw(from, Angle, isLit: i == Highlighted, seconds);
            from += _Segments[i].Angle;
        }
    }
}
