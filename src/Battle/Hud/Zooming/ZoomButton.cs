using Quill.Signals;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.UI;

namespace Zeph.Hud.Zooming;

/// <summary>Switches the sight's zoom where the view has one, and is lit while that is on, whoever switched it.</summary>
public sealed class ZoomButton : ScreenWidget
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly CameraSwitchService? _CameraSwitchService;
    [Dependency] readonly World? _World;

    public ZoomButton(IElement parent)
    {
        Button = parent.ActionButton("zoom", BattleActions.Zoom, round: true);
        Button.Add(this);
        ActiveBackground = Button.Plate(Palette.Signal.WithAlpha(0.2f), Contour.Round).Bordered(Palette.Signal, 3).Stretch();
        ActiveBackground.Enabled = false;
        ActiveBackground.Object.SiblingIndex = 0;
    }

    public Button Button { get; }
    public Shape ActiveBackground { get; }
    public bool IsOn => ActiveBackground.Enabled;

    protected override void OnConnected()
    {
        Button.Clicked += Toggle;
        UntilDisconnected(() => Button.Clicked -= Toggle);
        Listen<ZoomChangedSignal>(signal => ActiveBackground.Enabled = signal.ZoomEnabled);
        Listen<LocalPlayerControlChangedSignal>(_ => Switch(false));

        // The screen of a drone in its dive has no such button, with which to end the zoom.
        Listen<LocalPlayerKamikazeSignal>(_ => Switch(false));
    }

    /// <summary>
    /// The view of a dock, of bombs or from above has nothing to enlarge, and would only lose sight of the player's ship. And after the loss
    /// of a unit nobody aims until another takes over.
    /// </summary>
    protected override void OnLateFrame()
    {
        Button.Interactable = _World?.Any<LocalPlayerControlTag>() == true
            && _CameraSwitchService?.CurrentActiveArm?.TryGetProcessor(out FovZoomProcessor? _) == true;
        if (!Button.Interactable)
            Switch(false);
    }

    void Toggle() => Switch(!IsOn);

    void Switch(bool on)
    {
        if (on != IsOn)
            _SignalBus.FireSignal(new ZoomChangedSignal(on));
    }
}
