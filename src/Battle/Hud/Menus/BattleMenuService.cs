using Quill.Composition;
using Quill.UI.Windows;
using VantorDI;
using Zeph.Devices;
using Zeph.Hud.Desk;
using Zeph.Hud.Observing;
using Zeph.Signals;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Hud.Menus;

/// <summary>Opens the battle's menu: by its button, the back key or the gamepad.</summary>
public sealed class BattleMenuService : HudService
{
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly SupportPanelSettings _SupportPanelSettings = null!;
    [Dependency] readonly ObserverPanelSettings _ObserverPanelSettings = null!;

    string? _WindowId;

    public void OpenMenu()
    {
        if (_CompositionRoot.SwitchInProgress || _UIWindowsService.AnyWindow)
            return;

        _WindowId = _UIWindowsService.ScheduleWindowOpening(typeof(BattleMenuWindow), WindowsParameters.Default, setupData: null);
    }

    protected override void OnLoad()
    {
        Listen<SwitchContextSignal>(_ => _UIWindowsService.CloseWindow(_WindowId));
        Listen<GameEndSignal>(_ => _UIWindowsService.CloseWindow(_WindowId));
        _SupportPanelSettings.OpenMenuButton.Clicked += OpenMenu;
        _ObserverPanelSettings.OpenMenuButton.Clicked += OpenMenu;
        _EscapeUIService.AddBackButtonAction(new BackButtonFuncAction(() =>
        {
            OpenMenu();
            return false;
        }));
    }

    protected override void Update()
    {
        if (_InputService.InputControls.Map[BattleActions.Menu].WasPressed)
            OpenMenu();
    }
}
