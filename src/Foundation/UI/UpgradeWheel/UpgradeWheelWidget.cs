using System.Collections;
using Quill.Toolbox;
using Vantor.Interface;

namespace Zeph.UI.UpgradeWheel;

/// <summary>
/// A round chart of a few shares, which can also be spun like a wheel of luck. The shares follow each other clockwise from the bottom;
/// whatever is at the top counts as under the arrow.
/// </summary>
public sealed class UpgradeWheelWidget : Widget
{
    const float StartAngle = 180, FullTurn = 360;
    const float TurnsToStart = 3.5f;

    /// <summary>Brisk, so that the shares stand still before a spin that follows a change has ended.</summary>
    const float AngleDampingFactor = 5;
    const float Arrived = 0.001f;

    readonly List<UpgradeWheelSegment> _Segments = [];
    RectTransform _Rotor = null!;
    float[] _Targets = [];
    Routine? _Turn;
    bool _Hurries;

    /// <summary>Another share has come under the arrow during a spin.</summary>
    public event Action? Passed;

    public float SpinDuration { get; set; } = 2.75f;
    public float RestoreDuration { get; set; } = 0.75f;
    public IReadOnlyList<UpgradeWheelSegment> Segments => _Segments;
    public IReadOnlyList<float> TargetAngleFractions => _Targets;

    /// <summary>How far it has turned clockwise, in degrees.</summary>
    public float Angle { get; private set; }

    /// <summary>The share that is lit, from a spin's start until it is restored.</summary>
    public int? Highlighted { get; private set; }

    /// <param name="looks">A colour for each share, and the icon on it if it is to have one.</param>
    public static UpgradeWheelWidget Build(IElement parent, float diameter, float thickness, params (Color Color, string? Icon)[] looks)
    {
        var wheel = parent.Box("wheel").Sized(diameter).Add(new UpgradeWheelWidget { _Targets = new float[looks.Length] });
        wheel._Rotor = wheel.Box("rotor").Sized(diameter);
        foreach (var (color, icon) in looks)
            wheel._Segments.Add(new UpgradeWheelSegment(wheel._Rotor, diameter, thickness, color, icon));
        return wheel;
    }

    /// <param name="immediate">Otherwise the shares glide to their new sizes.</param>
    /// <param name="normalize">Takes them as weights, whose sum must be above 0.</param>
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

    /// <summary>Turns it a few times and stops with this point of the chart, from 0 to 1, under the arrow.</summary>
    public void Spin(float resultFraction, Action? finishCallback = null)
    {
        Highlighted = SegmentUnderArrow();
        float end = FullTurn * (TurnsToStart - resultFraction);
        this.StartFiberSafe(Turn(end, SpinDuration, RunOut, finishCallback), ref _Turn);
    }

    /// <summary>Ends the running turn in the next frame.</summary>
    public void Skip() => _Hurries = true;

    /// <summary>Turns it back to where it rests, and puts out the light.</summary>
    public void Restore(Action? finishCallback = null)
    {
        Highlighted = null;
        Angle %= FullTurn;
        if (Angle == 0)
            finishCallback?.Invoke();
        else
            this.StartFiberSafe(Turn(0, RestoreDuration, Motion.EaseMove, finishCallback), ref _Turn);
    }

    /// <summary>Null over a part of the circle that no share fills.</summary>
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
            _Segments[i].Fraction = _Hurries || MathF.Abs(fraction - _Targets[i]) < Arrived ? _Targets[i] : fraction;
        }
    }

    protected override void OnLateFrame() => Draw(FrameSeconds);

    static float RunOut(float share) => 1 - MathF.Pow(1 - share, 3);

    IEnumerator Turn(float end, float duration, Func<float, float> easing, Action? finishCallback)
    {
        _Hurries = false;
        float start = Angle;
        for (float share = 0; share < 1;)
        {
            yield return Wait.NextFrame;
            share = _Hurries ? 1 : Math.Min(1, share + FrameSeconds / duration);
            Angle = Maths.Lerp(start, end, easing(share));
            FollowArrow();
        }

        _Hurries = false;
        finishCallback?.Invoke();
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
        _Rotor.Turned(Angle);
        float from = -StartAngle;
        for (int i = 0; i < _Segments.Count; i++)
        {
            _Segments[i].Draw(from, Angle, isLit: i == Highlighted, seconds);
            from += _Segments[i].Angle;
        }
    }
}
