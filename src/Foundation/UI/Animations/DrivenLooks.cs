using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Zeph.UI.Animations;

/// <summary>A widget that moves a driver: the given one, or otherwise the one on its own object.</summary>
public abstract class DrivenLook : Widget
{
    public UIInterpolatorDriver Driver { get => field ??= Object.Require<UIInterpolatorDriver>(); init; }
}

/// <summary>Moves the given interpolators back and forth together.</summary>
public sealed class BlinkingHandler : DrivenLook
{
    List<UIInterpolator> Interpolators => Driver.Object.Require<UIInterpolatorGroup>().Interpolators;

    /// <summary>Creates one with its own driver and an empty group.</summary>
    public static BlinkingHandler AddTo(IElement element, float secondsEachWay) =>
        element.Add(new BlinkingHandler { Driver = element.DrivenBy(new UICurveInterpolatorDriver { TransitionTime = secondsEachWay }) });

    public void Add(UIInterpolator interpolator) => Interpolators.Add(interpolator);

    public bool Remove(UIInterpolator interpolator) => Interpolators.Remove(interpolator);

    /// <summary>Brings all interpolators to rest and removes them.</summary>
    public void Reset()
    {
        Interpolators.ForEach(interpolator => interpolator.SetFraction(0));
        Interpolators.Clear();
    }

    public void Play()
    {
        Driver.Steer(on: true);
        Driver.Loop = true;
    }

    public void Stop()
    {
        Driver.Loop = false;
        Driver.Steer(on: false);
    }
}
