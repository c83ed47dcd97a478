namespace Quill.UI.Interpolators;

/// <summary>Follows a curve in a fixed time. Long frames stretch that time, so that a hitch skips nothing.</summary>
public class UICurveInterpolatorDriver : UIInterpolatorDriver
{
    const float LongestFrameSeconds = 1f / 30;

    float _CurvePosition;
    long _Lastframe = -1;

    /// <summary>Seconds from 0 to 1.</summary>
    public float TransitionTime { get; set; } = 0.5f;
    public Curve Curve { get; set; } = Curve.Linear();

    public void SetTransitionTime(float seconds) => TransitionTime = seconds;

    protected override float GetNextFraction()
    {
        if (_Lastframe != App.Clock.Frame)
        {
            _Lastframe = App.Clock.Frame;
            float step =
                TransitionTime > 0 ? AnimationTimeScale * Math.Min(DeltaTime, LongestFrameSeconds) / TransitionTime : float.MaxValue;
            _CurvePosition = Maths.MoveTowards(_CurvePosition, TargetFraction, step);
        }

        return Curve.Evaluate(_CurvePosition);
    }

    protected override bool CheckTransitionComplete() => MathF.Abs(_CurvePosition - TargetFraction) < Epsylon;

    protected override void ProcessSnap() => _CurvePosition = TargetFraction;
}
