using Quill.Protocol;
using Quill.Signals;
using Quill.UI.Windows;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Devices;
using Zeph.Hud.Desk;
using Zeph.Localization;
using Zeph.UI.Windows;

namespace Zeph.Hud.Menus;

/// <summary>The battle's menu: the controls at a glance, the settings, and the way out. The battle goes on behind it.</summary>
[Window("BattleMenuWindow")]
public sealed class BattleMenuWindow : ZephWindowBase<bool, object?>
{
    [Dependency] readonly BattleMenuService _Menu = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly IPlayerGameState _PlayerGameStatesService = null!;

    Text _Title = null!;
    Button _Skip = null!, _Leave = null!;
    string? _SettingsWindowId;

    /// <summary>The menu gives way to a unit that needs its captain, but not to a battle that the player can only watch.</summary>
    protected override bool CloseWhenSwitchUIPanel => _PlayerGameStatesService.LocalCanPlay;

    protected override void Build()
    {
        var window = this.Window("", 800, CloseWindow);
        _Title = window.Title;
        ControlsList.Build(window.Body);
        _Skip = window.Footer.Button("", () => _SignalBus.FireSignal(new SkipTutorialSignal()), icon: "exit").Says("Tutorial/Skip");
        _Leave = window.Footer.Button("", () => _Menu.Leave(), ButtonKind.Danger, "exit");
        window.Footer.Spacer();
        window.Footer.Button("", OpenSettings, icon: "settings").Says(Constants.MenuStringKeys.SettingsKey);
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says("Game/Menu/Resume").Select();
    }

    /// <summary>A player in the first lesson can skip it but not leave for the port, because they have no ship yet.</summary>
    protected override void OnConnected()
    {
        base.OnConnected();
        bool isLesson = _GameStartParameters.GameModeIndex == GameMode.TutorialGameMode;
        _Skip.Shown(isLesson);
        bool isTestDrive = _GameStartParameters.GameModeIndex == GameMode.TestDriveMode;
        _Leave.Shown(!isLesson).Says(isTestDrive ? "Game/Result/ToPort" : "Game/Menu/Leave");
        _Title.Says(_GameStartParameters.GameModeIndex switch
        {
            GameMode.TutorialGameMode => "Game/Menu/Title/Lesson",
            GameMode.TestDriveMode => "Hangar/TestDrive",
            _ => "Game/Menu/Title",
        });
    }

    protected override void OnFrame()
    {
        if (IsInFront && _InputService.Interface.Menu.WasPressed)
            CloseWindow();
    }

    protected override void OnWindowClose()
    {
        base.OnWindowClose();
        _UIWindowsService.CloseWindow(_SettingsWindowId);
    }

    void OpenSettings() => _SettingsWindowId = _UIWindowsService.ScheduleWindowOpening(
        typeof(BattleSettingsWindow), WindowsParameters.DefaultModal, setupData: null);
}
