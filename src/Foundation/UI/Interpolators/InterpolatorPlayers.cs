using Vantor.Interface;

namespace Quill.UI.Interpolators;

/// <summary>Plays the driver on its object from 0 to 1: once, repeatedly, or back and forth.</summary>
public class UIInterpolatorAnimator : Component
{
    /// <summary>On each play the element jumps to a scale and returns from it.</summary>
    public static UIInterpolatorAnimator AddSwell(IElement element, float scale) =>
        AddJolt(element, new UIScaleInterpolator { StartScale = new Vector2(scale), FinishScale = Vector2.One });

    /// <summary>On each play the element is turned by an angle, counter-clockwise, and swings back.</summary>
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

    /// <summary>Each play jumps to the start of the interpolator, and comes to rest at its end.</summary>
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

/// <summary>Hides something, lets it be changed while invisible, and shows it again.</summary>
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

        // A driver that already rests at 0 would never report its arrival there.
        driver.WakeUp();
    }
}
