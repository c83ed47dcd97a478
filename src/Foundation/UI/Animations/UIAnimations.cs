using System.Collections;
using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Zeph.UI.Animations;

// Each animation returns a routine in game time. Nothing moves until a component starts it.

/// <summary>An interpolator that moves its object from its current position to another rectangle.</summary>
public abstract class FlyToInterpolator : UIInterpolator
{
    public RectTransform? FinishState { get; set; }
    public Vector3 StartScale { get; set; } = Vector3.One;
    public Vector3 StartPosition { get; set; }
}

/// <summary>Moves a widget away to a rectangle.</summary>
public static class FlyAwayAnimation
{
    const float Seconds = 0.5f;

    public static IEnumerator AnimateRoutine(FlyToInterpolator interpolator, RectTransform finish)
    {
        interpolator.FinishState = finish;
        interpolator.StartScale = interpolator.Transform.LocalScale;
        interpolator.StartPosition = interpolator.Transform.Position;
        yield return Timed.Along(Curve.Linear(), Seconds, interpolator.SetFraction);
    }
}

/// <summary>Lets a slider, or the filling of a bar, chase a value.</summary>
public static class SliderAnimation
{
    /// <summary>Aiming beyond a full bar makes it arrive instead of slowing down just before the end.</summary>
    const float BeyondFull = 0.1f;
    const float PartialSpeedUp = 1.5f, NearEnough = 0.005f;

    [UnusedByGame]
    public static IEnumerator AnimateRoutine(Slider slider, float target, float speed) =>
        Chase(slider.Value, target, speed, value => slider.Value = value);

    public static IEnumerator AnimateRoutine(IFillable filling, float target, float speed) =>
        Chase(filling.Fill, target, speed, value => filling.Fill = value);

    static IEnumerator Chase(float value, float target, float speed, Action<float> show)
    {
        bool toFull = target >= 1 && target > value;
        float aim = toFull ? target + BeyondFull : target;
        float rate = toFull ? speed : speed * PartialSpeedUp;
        while (MathF.Abs(value - target) > NearEnough)
        {
            yield return Wait.NextFrame;
            value += (aim - value) * Maths.Clamp01(Timed.FrameSeconds * rate);
            if (toFull)
                value = Math.Min(value, target);
            show(value);
        }

        show(target);
    }
}

static class Timed
{
    public static float FrameSeconds => Clock.Current.FrameDeltaTime;

    /// <summary>Ends on exactly 1, wherever the curve ends.</summary>
    public static IEnumerator Along(Curve curve, float seconds, Action<float> apply)
    {
        for (float time = 0; time < seconds; time += FrameSeconds)
        {
            apply(Maths.Clamp01(curve.Evaluate(time / seconds)));
            yield return Wait.NextFrame;
        }

        apply(1);
    }
}
