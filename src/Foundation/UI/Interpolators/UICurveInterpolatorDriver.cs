namespace Quill.UI.Interpolators;

/// <summary>
/// Follows a curve in a fixed time. A long frame advances it by only one short step, so that a hitch skips nothing. Long movements may take
/// longer steps, because on a slow machine the player would otherwise wait too long for their end.
/// </summary>
public class UICurveInterpolatorDriver : UIInterpolatorDriver
{
    const float MaxStepSeconds = 1f / 30, MaxStepShare = 1f / 15;

    float _CurvePosition;
    long _Lastframe = -1;

    /// <summary>Seconds from 0 to 1.</summary>
    public float TransitionTime { get; set; } = 0.5f;
    public Curve Curve { get; set; } = Curve.Linear();

    [UnusedByGame]
    public void SetTransitionTime(float seconds) => TransitionTime = seconds;

    protected override float GetNextFraction()
    {
        if (_Lastframe != App.Clock.Frame)
        {
            _Lastframe = App.Clock.Frame;
            float seconds = Math.Min(DeltaTime, Math.Max(MaxStepSeconds, MaxStepShare * TransitionTime));
            float step = TransitionTime > 0 ? AnimationTimeScale * seconds / TransitionTime : float.MaxValue;
            _CurvePosition = Maths.MoveTowards(_CurvePosition, TargetFraction, step);
        }

        return Curve.Evaluate(_CurvePosition);
    }

    protected override bool CheckTransitionComplete() => MathF.Abs(_CurvePosition - TargetFraction) < Epsylon;

    protected override void ProcessSnap() => _CurvePosition = TargetFraction;
}
