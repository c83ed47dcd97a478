using Vantor.Interface;

namespace Quill.UI.Interpolators;

/// <summary>Plays the driver on its object from 0 to 1: once, again and again, or to and fro.</summary>
public class UIInterpolatorAnimator : Component
{
    /// <summary>Each play lets the element leap to a scale, from which it settles.</summary>
    public static UIInterpolatorAnimator AddSwell(IElement element, float scale) =>
        AddJolt(element, new UIScaleInterpolator { StartScale = new Vector2(scale), FinishScale = Vector2.One });

    /// <summary>Each play knocks the element aside by an angle, counter-clockwise, and it swings back.</summary>
    public static UIInterpolatorAnimator AddKick(IElement element, float degrees) =>
        AddJolt(element, new UIRotationInterpolator { StartRotation = new Vector3(0, 0, degrees), FinishRotation = Vector3.Zero });

    public bool PlayOnEnable { get; set; } = true;
    public bool Loop { get; set; }
    public bool PingPong { get; set; }

    UIInterpolatorDriver? Driver => field ??= Object.Get<UIInterpolatorDriver>();

    public void Play(bool reset = true)
    {
        if (reset)
            Driver?.Steer(on: false, immediate: true);

        Driver?.SetTargetFraction(1, OnCompleted);
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable)
            Play();
    }

    /// <summary>Each play begins at the start of the interpolator at once, and settles at its end.</summary>
    static UIInterpolatorAnimator AddJolt(IElement element, UIInterpolator jolt)
    {
        element.DrivenBy(new UIDampingInterpolatorDriver { TargetFraction = 1 }, jolt);
        return element.Add(new UIInterpolatorAnimator { PlayOnEnable = false });
    }

    void OnCompleted()
    {
        if (Loop && PingPong)
            Driver?.SetTargetFraction(1 - Driver.TargetFraction, OnCompleted);
        else if (Loop)
            Play();
    }
}

/// <summary>Hides something, lets it be changed out of sight, and shows it again.</summary>
public class InterpolatorBlinkManager : Component
{
    public UIInterpolatorDriver? Driver { get; set; }

    public void Blink(Action? onHidden, Action? onComplete = null)
    {
        if (Driver.IfAlive() is not { } driver)
            return;

        driver.SetTargetFraction(0, () =>
        {
            onHidden?.Invoke();
            driver.SetTargetFraction(1, onComplete);
        });

        // A driver that rests at 0 already would never arrive there.
        driver.WakeUp();
    }
}
