using System.Collections;
using Zeph.UI.Animations;

namespace Zeph.Pass.Parts;

/// <summary>Flies a widget along an arc to another rectangle, and fades it on the way.</summary>
public sealed class ChallengeWidgetInterpolator : FlyToInterpolator
{
    bool _Vanishes;

    /// <summary>The height of the arc, in pixels.</summary>
    public float CurveCoficient { get; init; } = 80;

    public Curve TimeCurve { get; init; } = Curve.EaseInOut();
    public Curve YOffsetCurve { get; init; } = Curve.Through((0, 0), (0.5f, 1), (1, 0));

    /// <summary>How far the widget has faded.</summary>
    public Curve AlphaCurve { get; init; } = Curve.Through((0, 0), (0.8f, 0), (1, 1));

    /// <summary>For something that exists only to fly: it is gone when it arrives, or when its screen is hidden.</summary>
    public static void FlyAndVanish(IElement widget, RectTransform finish)
    {
        var flight = widget.Add(new ChallengeWidgetInterpolator { _Vanishes = true });
        flight.Start(Fly());

        IEnumerator Fly()
        {
            yield return FlyAwayAnimation.AnimateRoutine(flight, finish);
            flight.Enabled = false;
        }
    }

    protected override void OnDisabled()
    {
        if (_Vanishes)
            Object.Destroy();
    }

    protected override void OnSetInterpolationFraction(float fraction)
    {
        if (FinishState.IfAlive() is not { } finish)
            return;
        float time = TimeCurve.Evaluate(fraction);
        var arc = new Vector3(0, YOffsetCurve.Evaluate(time) * CurveCoficient, 0);
        Transform.Position = Vector3.Lerp(StartPosition, finish.Position, Maths.Clamp01(time)) + arc;
        Transform.LocalScale = Vector3.Lerp(StartScale, finish.LocalScale, Maths.Clamp01(time));
        Object.GetOrAdd<CanvasGroup>().Alpha = 1 - AlphaCurve.Evaluate(time);
    }
}
