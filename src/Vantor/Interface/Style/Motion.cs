using System.Collections;

namespace Vantor.Interface;

/// <summary>How long things in the interface take, in real seconds, and along which curves they move.</summary>
public static class Motion
{
    const float ChasePerSecond = 10;

    static readonly Vector4 _Out = StyleSheet.Shipped.Curves["out"];
    static readonly Vector4 _In = StyleSheet.Shipped.Curves["in"];
    static readonly Vector4 _Move = StyleSheet.Shipped.Curves["move"];

    public static float Press { get; } = StyleSheet.Shipped.Seconds["press"];
    public static float Hover { get; } = StyleSheet.Shipped.Seconds["hover"];
    public static float Toggle { get; } = StyleSheet.Shipped.Seconds["toggle"];
    public static float PanelIn { get; } = StyleSheet.Shipped.Seconds["panelIn"];
    public static float PanelOut { get; } = StyleSheet.Shipped.Seconds["panelOut"];
    public static float WindowIn { get; } = StyleSheet.Shipped.Seconds["windowIn"];
    public static float Screen { get; } = StyleSheet.Shipped.Seconds["screen"];
    public static float ToastIn { get; } = StyleSheet.Shipped.Seconds["toastIn"];
    public static float ToastStay { get; } = StyleSheet.Shipped.Seconds["toastStay"];
    public static float ToastOut { get; } = StyleSheet.Shipped.Seconds["toastOut"];
    public static float Reward { get; } = StyleSheet.Shipped.Seconds["reward"];
    public static float RewardStep { get; } = StyleSheet.Shipped.Seconds["rewardStep"];
    public static float TooltipDelay { get; } = StyleSheet.Shipped.Seconds["tooltipDelay"];
    public static float LossStay { get; } = StyleSheet.Shipped.Seconds["lossStay"];
    public static float LossRun { get; } = StyleSheet.Shipped.Seconds["lossRun"];

    /// <summary>For things that appear: fast at first, then settling.</summary>
    public static float EaseOut(float share) => Evaluate(_Out, share);

    /// <summary>For things that disappear.</summary>
    public static float EaseIn(float share) => Evaluate(_In, share);

    /// <summary>For things that move from one place to another.</summary>
    public static float EaseMove(float share) => Evaluate(_Move, share);

    /// <summary>One frame of a ring or bar that follows its value.</summary>
    public static float Chase(float shown, float value, float seconds) =>
        MathF.Abs(value - shown) < 0.0005f ? value : Maths.Lerp(shown, value, ChasePerSecond * seconds);

    /// <summary>One frame of a mark that follows a place.</summary>
    public static Vector2 Chase(Vector2 shown, Vector2 value, float seconds) =>
        new(Chase(shown.X, value.X, seconds), Chase(shown.Y, value.Y, seconds));

    /// <summary>
    /// A routine that calls <paramref name="show"/> every frame with the share of its time that has passed, up to exactly 1.
    /// </summary>
    public static IEnumerator Over(float seconds, Action<float> show)
    {
        for (float passed = 0; passed < seconds; passed += Clock.Current.RealDeltaTime)
        {
            show(passed / seconds);
            yield return Wait.NextFrame;
        }
        show(1);
    }

    static float Evaluate(Vector4 curve, float share)
    {
        if (share is <= 0 or >= 1)
            return Maths.Clamp01(share);

        float along = 0.5f;
        for (float step = 0.25f; step > 0.0002f; step /= 2)
            along += Bezier(curve.X, curve.Z, along) < share ? step : -step;
        return Bezier(curve.Y, curve.W, along);
    }

    static float Bezier(float first, float second, float t) => 3 * (1 - t) * t * ((1 - t) * first + t * second) + t * t * t;
}
