/*
 * Hides and restores the port's interface through a button that is offered on three ship screens.
 * The button, the back action and every screen change go through Hide, which only fires
 * HideInterfaceSignal. Switch answers that signal and does the work, so a request from any other
 * sender takes the same path. Load therefore builds the button and subscribes before it calls
 * OnEnter.
 */
using Quill.Services;
using Quill.Signals;
using Zeph.Hangar;

namespace Zeph.Shell;

/// <summary>Lets the player hide the interface on the screens that show a ship, to look at the ship alone.</summary>
public sealed class MenuHideUIService : ILoadableService, IUnloadableService
{
    const float HiddenOpacity = 0.35f;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly MenuScreens _Screens = null!;

    readonly BackButtonFuncAction _ShowOnBack;
    CanvasGroup _Interface = null!, _ButtonGroup = null!;

    public MenuHideUIService() => _ShowOnBack = new BackButtonFuncAction(() =>
    {
        Hide(false);
        return true;
    });

    public Button Button { get; private set; } = null!;
    public bool IsHidded { get; private set; }

    public void Load()
    {
        BuildButton();
        _SignalBus.Subscribe<HideInterfaceSignal>(signal => Switch(signal.IsHidden), this);
        _SignalBus.Subscribe<HideButtonVisableSignal>(signal => Button.Shown(signal.Visable), this);
        _UIPanelService.AddAllCallbacksToState(UIPanelService.CallbackType.Enter, OnEnter);
        // Applies the rules to the screen that is already open, for which no enter callback will
        // come.
        OnEnter(_UIPanelService.CurrentState);
    }

    public void Unload()
    {
        if (IsHidded)
            Hide(false);
    }

    void BuildButton()
    {
        const int AboveThePanels = 20;
        _Interface = _Screens.Object.GetOrAdd<CanvasGroup>();
        Button = _Screens.IconButton("hide_hud", () => Hide(!IsHidded)).WithHint("Port/HideInterface")
            .At(Anchor.Top, 0, 24);
        Button.Add(new Canvas { Order = AboveThePanels });
        // Ignoring the parent group keeps the button visible and clickable while the interface
        // around it has an alpha of 0.
        _ButtonGroup = Button.Add(new CanvasGroup { IgnoreParent = true });
    }

    void OnEnter(UIState? state)
    {
        // Entering any screen brings the interface back, so it cannot stay hidden where the button
        // is not offered.
        Hide(false);
        _SignalBus.FireSignal(new HideButtonVisableSignal(state is ShipsUIState or ShipChooseUIState or ShipManageUIState));
    }

    void Hide(bool hidden) => _SignalBus.FireSignal(new HideInterfaceSignal(hidden));

    void Switch(bool hidden)
    {
        IsHidded = hidden;
        _Interface.Alpha = hidden ? 0 : 1;
        _Interface.Interactable = _Interface.BlocksPointer = !hidden;
        _ButtonGroup.Alpha = hidden ? HiddenOpacity : 1;
        // Removing first keeps the action registered at most once, even if two signals in a row
        // ask to hide.
        _EscapeUIService.RemoveBackButtonAction(_ShowOnBack);
        if (hidden)
            _EscapeUIService.AddBackButtonAction(_ShowOnBack);
    }
}
