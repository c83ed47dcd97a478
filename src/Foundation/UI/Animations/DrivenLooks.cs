using Quill.Toolbox;
using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Zeph.UI.Animations;

/// <summary>A widget that moves a driver: the given one, or otherwise the one on its own object.</summary>
public abstract class DrivenLook : Widget
{
    public UIInterpolatorDriver Driver { get => field ??= Object.Require<UIInterpolatorDriver>(); init; }
}

/// <summary>The two looks of something that is on or off.</summary>
[UnusedByGame]
public sealed class ToggleInterpolatorController : DrivenLook
{
    public void SetValue(bool on) => Driver.Steer(on);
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

/// <summary>Holds its driver at 1 while the pointer is down on its object.</summary>
[UnusedByGame]
public sealed class UIClickFeedback : DrivenLook, IPressHandler
{
    public void OnPointerDown(PointerEvent pointer) => Driver.Steer(on: true);

    public void OnPointerUp(PointerEvent pointer) => Driver.Steer(on: false);
}

/// <summary>Holds its driver at 1 while a control can be used.</summary>
[UnusedByGame]
public sealed class InteractableStatusController : DrivenLook
{
    public Selectable Selectable { get => field ??= Object.Require<Selectable>(); init; }
    public bool InvertView { get; init; }

    public void RefreshStatus(bool immediate) => Driver.Steer(Selectable.Interactable != InvertView, immediate);

    protected override void OnEnabled() => RefreshStatus(immediate: true);

    protected override void OnFrame() => RefreshStatus(immediate: false);
}

/// <summary>Plays its driver a moment after its object has become active.</summary>
[UnusedByGame]
public sealed class ShowPanelAnimation : DrivenLook
{
    public bool HideOnDisable { get; init; }

    /// <summary>Seconds of game time.</summary>
    public float Delay { get; init; } = 0.1f;

    protected override void OnEnabled()
    {
        if (Delay > 0)
            this.DelayedAction(Delay, () => Driver.Steer(on: true));
        else
            Driver.Steer(on: true);
    }

    protected override void OnDisabled()
    {
        if (HideOnDisable)
            Driver.Steer(on: false, immediate: true);
    }
}
