using Quill.Protocol;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib;
using Vantor.Interface;
using VantorDI;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Devices;
using Zeph.Hud.Desk;
using Zeph.Hud.Results;
using Zeph.Localization;
using Zeph.Net;
using Zeph.Signals;
using Zeph.UI.Windows;

namespace Zeph.Hud.Menus;

/// <summary>The battle's menu: the controls at a glance, the settings, and the way out. The battle goes on behind it.</summary>
[Window("BattleMenuWindow")]
public sealed class BattleMenuWindow : ZephWindowBase<bool, object?>
{
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly GameStartParameters _StartParameters = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly InputService _Input = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly IPlayerGameState _PlayerGameState = null!;

    /// <summary>Lessons and test drives pay nothing.</summary>
    [Dependency] readonly ShowBattleResultService? _Result;

    Text _Title = null!;
    Button _Skip = null!, _Leave = null!;
    string? _SettingsWindowId, _QuestionId;

    protected override void Build()
    {
        var window = this.Window("", 800, CloseWindow);
        _Title = window.Title;
        ControlsList.Build(window.Body);
        _Skip = window.Footer.Button("", () => _SignalBus.FireSignal(new SkipTutorialSignal()), icon: "exit").Says("Tutorial/Skip");
        _Leave = window.Footer.Button("", AskToLeave, ButtonKind.Danger, "exit");
        window.Footer.Spacer();
        window.Footer.Button("", OpenSettings, icon: "settings").Says(Constants.MenuStringKeys.SettingsKey);
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says("Game/Menu/Resume").Select();
    }

    // A player in the first lesson has no ship yet with which to go to port.
    protected override void OnConnected()
    {
        base.OnConnected();
        bool isLesson = _StartParameters.GameModeIndex == GameMode.TutorialGameMode;
        _Skip.Shown(isLesson);
        bool isTestDrive = _StartParameters.GameModeIndex == GameMode.TestDriveMode;
        _Leave.Shown(!isLesson).Says(isTestDrive ? "Game/Result/ToPort" : "Game/Menu/Leave");
        _Title.Says(isLesson ? "Game/Menu/Title/Lesson" : isTestDrive ? "Hangar/TestDrive" : "Game/Menu/Title");
    }

    protected override void OnFrame()
    {
        if (IsInFront && _Input.Interface.Menu.WasPressed)
            CloseWindow();
    }

    protected override void OnWindowClose()
    {
        base.OnWindowClose();
        _UIWindowsService.CloseWindow(_SettingsWindowId);
        _UIWindowsService.CloseWindow(_QuestionId);
    }

    void OpenSettings() => _SettingsWindowId = _UIWindowsService.ScheduleWindowOpening(
        typeof(BattleSettingsWindow), WindowsParameters.DefaultModal, setupData: null);

    /// <summary>Asks only a player who still has a reward to lose.</summary>
    void AskToLeave()
    {
        if (_Result?.TryShowToLeaver() == true)
            return;
        if (_PlayerGameState.LocalLose || _StartParameters.GameModeIndex != GameMode.TestGameMode)
        {
            LeaveBattle();
            return;
        }

        string leave = _Localization.Get("Game/Menu/Leave");
        var question = new DialogWindow.SetupData(
            leave, _Localization.Get("Game/Menu/LeaveQuestion"), _Localization.Get("Game/Menu/LeaveNote"),
            CancelText: _Localization.Get("Port/Stay"), OkText: leave, OkButtonType: ButtonType.Red);
        _QuestionId = _UIWindowsService.ScheduleWindowOpening<DialogWindow, DialogWindow.WindowResult, DialogWindow.SetupData>(
            WindowsParameters.DefaultModal, question, answer =>
            {
                if (answer == DialogWindow.WindowResult.Ok)
                    LeaveBattle();
            });
    }

    void LeaveBattle()
    {
        _SignalBus.FireSignal(new PlayerLeaveSignal(_PlayerIdsService.LocalShortPlayerId));
        _SwitchContextService.ReturnToPort();
    }
}
