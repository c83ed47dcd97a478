using Quill.Toolbox;
using Vantor.Interface;

namespace Zeph.UI.Animations;

/// <summary>The two looks of something that is on or off.</summary>
[UnusedByGame]
public sealed class ToggleInterpolatorController : DrivenLook
{
    public void SetValue(bool on) => Driver.Steer(on);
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
