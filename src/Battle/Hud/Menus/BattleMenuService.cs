using System.ComponentModel;
using Quill.Composition;
using Quill.UI.Windows;
using TamberLib;
using Zeph.Contexts;
using Zeph.Devices;
using Zeph.Hud.Desk;
using Zeph.Hud.Observing;
using Zeph.Hud.Results;
using Zeph.Net;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Hud.Menus;

/// <summary>
/// Opens the battle's menu: by its button, the back key or the gamepad. A player who leaves the battle or wants to close the game is first
/// asked if that costs a reward.
/// </summary>
public sealed class BattleMenuService : HudService
{
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SupportPanelSettings _SupportPanelSettings = null!;
    [Dependency] readonly ObserverPanelSettings _ObserverPanelSettings = null!;

    /// <summary>Lessons and test drives pay nothing.</summary>
    [Dependency] readonly ShowBattleResultService? _Result;

    string? _WindowId, _QuestionId;

    bool HasRewardToLose => _Result is { IsSettled: false };

    public void OpenMenu()
    {
        if (_CompositionRoot.SwitchInProgress || _UIWindowsService.AnyWindow)
            return;

        _WindowId = _UIWindowsService.ScheduleWindowOpening(typeof(BattleMenuWindow), WindowsParameters.Default, setupData: null);
    }

    public void Leave()
    {
        if (HasRewardToLose)
            AskToLeave(isUnasked: false);
        else if (_Result?.TryShowToLeaver() != true)
            LeaveBattle();
    }

    protected override void OnLoad()
    {
        App.Current.Closing += OnClosing;
        Listen<MatchResultShowSignal>(_ => _UIWindowsService.CloseWindow(_QuestionId));
        Listen<SwitchContextSignal>(_ => CloseWindows());
        Listen<GameEndSignal>(_ => CloseWindows());
        _SupportPanelSettings.OpenMenuButton.Clicked += OpenMenu;
        _ObserverPanelSettings.OpenMenuButton.Clicked += OpenMenu;
        _EscapeUIService.AddBackButtonAction(new BackButtonFuncAction(() =>
        {
            OpenMenu();
            return false;
        }));
    }

    protected override void OnUnload() => App.Current.Closing -= OnClosing;

    protected override void Update()
    {
        if (_InputService.InputControls.Map[BattleActions.Menu].WasPressed)
            OpenMenu();
    }

    /// <summary>A player who wants to choose a squadron may be holding Alt for the pointer, and F4 then closes the window.</summary>
    void OnClosing(CancelEventArgs closing)
    {
        if (!HasRewardToLose || _CompositionRoot.SwitchInProgress)
            return;

        // The question would be hidden behind a message, whose own button to quit does not ask either.
        if (App.Current.Input.IsModal)
            return;

        if (_UIWindowsService.GetActiveWindow() is DialogWindow question && question.Id == _QuestionId)
        {
            // The keys that opened the question may still be held down.
            closing.Cancel = !question.IsUsable;
            return;
        }

        AskToLeave(isUnasked: true);
        closing.Cancel = true;
    }

    void AskToLeave(bool isUnasked)
    {
        // A warning may have covered the last one.
        _UIWindowsService.CloseWindow(_QuestionId);

        string leave = _Localization.Get("Game/Menu/Leave");
        var question = new DialogWindow.SetupData(
            leave, _Localization.Get("Game/Menu/LeaveQuestion"), _Localization.Get("Game/Menu/LeaveNote"),
            CancelText: _Localization.Get("Port/Stay"), OkText: leave, OkButtonType: ButtonType.Red)
        {
            OpensUnasked = isUnasked,

            // On Windows, F4 also chooses the squadron, which has a screen of its own.
            IgnoreChangeUIPanel = true,
        };
        _QuestionId = DialogWindow.Ask(_UIWindowsService, WindowsParameters.DefaultModal with { Critical = true }, question, LeaveBattle);
    }

    void LeaveBattle()
    {
        SignalBus.FireSignal(new PlayerLeaveSignal(_PlayerIdsService.LocalShortPlayerId));
        _SwitchContextService.ReturnToPort();
    }

    void CloseWindows()
    {
        _UIWindowsService.CloseWindow(_QuestionId);
        _UIWindowsService.CloseWindow(_WindowId);
    }
}
