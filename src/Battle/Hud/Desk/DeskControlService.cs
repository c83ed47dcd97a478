using Quill.Composition;
using Quill.Settings;
using Quill.UI.Windows;
using Vantor.Controls;
using Zeph.CameraControl;
using Zeph.Devices;
using Zeph.Settings;
using Zeph.UI;

namespace Zeph.Hud.Desk;

/// <summary>
/// Decides each frame who has mouse, keys and gamepad: the battle, or a window or box in front of it. While the player commands a unit the
/// mouse is captured and turns the view.
/// </summary>
public sealed class DeskControlService : HudService
{
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ISettingsService _SettingsService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly OnScreenDragInput _ScreenDragInput = null!;
    [Dependency] readonly OnZoomInput _ZoomInput = null!;

    readonly DeskSettings _Desk = CameraConfig.Shipped.Desk;
    bool _InterfaceHasKeys;

    /// <summary>Whether the camera has reached the ship. She obeys before that, as soon as she is there.</summary>
    bool _HasArrived;

    ActionMap Actions => _InputService.InputControls.Map;

    /// <summary>The next switch after the arrival leads out of the battle.</summary>
    bool IsLeaving => _HasArrived && _CompositionRoot.SwitchInProgress;

    bool IsInterrupted =>
        IsLeaving || _UIWindowsService.AnyWindow || App.Current.Input.IsModal || _UIPanelService.CurrentState is MatchEndUIState;

    /// <summary>
    /// An observer has nothing to aim, and buttons to click. On the way into the battle, the mouse would turn a view that nobody sees.
    /// </summary>
    bool WantsPointer => Actions[BattleActions.FreePointer].IsDown || !App.Current.HasFocus || App.Current.Interface.Overlay.IsOpen
        || _CompositionRoot.SwitchInProgress || _UIPanelService.CurrentState is ObserverUIState or ObserverHideUIState;

    protected override void OnLoad() => Listen<ChangeCameraTargetIntentionSignal>(_ => App.Current.Interface.Pointers.ReleaseAll());

    protected override void OnUnload()
    {
        App.Current.Input.CursorLocked = false;
        App.Current.Interface.Focus.Navigates = true;
        LockActions(false);
    }

    protected override void Update()
    {
        var app = App.Current;
        _HasArrived |= !_CompositionRoot.SwitchInProgress;
        bool isInterrupted = IsInterrupted;
        app.Interface.Focus.Navigates = isInterrupted;
        LockActions(isInterrupted);

        bool captures = !isInterrupted && !WantsPointer;
        if (captures && !app.Input.CursorLocked)
            app.Interface.Pointers.ReleaseAll();
        app.Input.CursorLocked = captures;
        TurnView();
    }

    void LockActions(bool locked)
    {
        if (_InterfaceHasKeys == locked)
            return;
        _InterfaceHasKeys = locked;
        foreach (var action in Actions.Actions)
            action.Locked = locked;
    }

    void TurnView()
    {
        float playerSpeed = _SettingsService.GetValue<float>(SettingNames.MouseSpeed).Value;
        var mouse = Actions[BattleActions.MouseLook].Vector * _Desk.MouseSpeed;
        var stick = _Desk.DragOf(Actions[BattleActions.StickLook].Vector);
        _ScreenDragInput.AddDrag((mouse + stick) * playerSpeed);
        if (App.Current.Input.CursorLocked)
            _ZoomInput.AddNotches(_InputService.InputControls.Player.ScrollY.Value);
    }
}
