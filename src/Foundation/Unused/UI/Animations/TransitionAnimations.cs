using System.Collections;
using Vantor.Interface;

namespace Zeph.UI.Animations;

/// <summary>Expands or collapses a row of a list.</summary>
[UnusedByGame]
public static class LayoutElementHeightAnimation
{
    const float Seconds = 0.3f;

    public static IEnumerator AnimateRoutine(LayoutElement element, Curve curve, float startHeight, float finishHeight) =>
        Timed.Along(curve, Seconds, share => element.PreferredHeight = Maths.Lerp(startHeight, finishHeight, share));
}

/// <summary>Fades a group while it changes its vertical scale.</summary>
[UnusedByGame]
public static class FadeAndScaleAnimation
{
    const float Seconds = 0.3f;

    public static IEnumerator AnimateRoutine(
        CanvasGroup group, Curve curve, float startAlpha, float finishAlpha, float startScale, float finishScale) =>
        Timed.Along(curve, Seconds, share =>
        {
            group.Alpha = Maths.Lerp(startAlpha, finishAlpha, share);
            group.Transform.LocalScale = group.Transform.LocalScale with { Y = Maths.Lerp(startScale, finishScale, share) };
        });
}

/// <summary>Fades from one look of a widget to another in 1 / speed seconds, and then deactivates the first.</summary>
[UnusedByGame]
public static class StatesTransitionWithFadeAnimation
{
    public static IEnumerator AnimateRoutine(CanvasGroup startState, CanvasGroup finishState, float speed)
    {
        startState.Shown(true);
        finishState.Shown(true);
        yield return Timed.Along(Curve.Linear(), 1 / speed, share =>
        {
            finishState.Alpha = Maths.SmoothStep(0, 1, share);
            startState.Alpha = 1 - finishState.Alpha;
        });
        startState.Shown(false);
    }
}
