using System.ComponentModel;
using Quill.Composition;
using Quill.UI.Windows;
using TamberLib;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Devices;
using Zeph.Hud.Desk;
using Zeph.Hud.Observing;
using Zeph.Hud.Results;
using Zeph.Net;
using Zeph.Online.Backend;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Hud.Menus;

/// <summary>
/// Opens the battle's menu: by its button, the back key or the gamepad. A player who leaves the battle is first asked if that costs a
/// reward, and one who closes the game is asked while they have a unit to command.
/// </summary>
public sealed class BattleMenuService : HudService
{
    const string LeaveNote = "Game/Menu/LeaveNote";

    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPlayerGameState _PlayerGameStatesService = null!;
    [Dependency] readonly RoomDataService _Room = null!;
    [Dependency] readonly BackendEventProcessor _Backend = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SupportPanelSettings _SupportPanelSettings = null!;
    [Dependency] readonly ObserverPanelSettings _ObserverPanelSettings = null!;

    /// <summary>Lessons and test drives pay nothing.</summary>
    [Dependency] readonly ShowBattleResultService? _ShowBattleResultService;

    string? _WindowId, _QuestionId;

    bool HasRewardToLose => _ShowBattleResultService is { IsSettled: false };

    public void OpenMenu()
    {
        if (_CompositionRoot.SwitchInProgress || _UIWindowsService.AnyWindow)
            return;

        _WindowId = _UIWindowsService.ScheduleWindowOpening(typeof(BattleMenuWindow), WindowsParameters.Default, setupData: null);
    }

    public void Leave()
    {
        if (HasRewardToLose)
            AskToLeave();
        else if (_ShowBattleResultService?.TryShowToLeaver() != true)
            LeaveBattle();
    }

    protected override void OnLoad()
    {
        App.Current.Closing += OnClosing;
        Listen<MatchResultShowSignal>(_ => _UIWindowsService.CloseWindow(_QuestionId));
        Listen<SwitchContextSignal>(_ => CloseWindows());
        Listen<GameEndSignal>(_ => OnEnd());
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
        if (!_PlayerGameStatesService.LocalCanPlay || _CompositionRoot.SwitchInProgress)
            return;

        // The question would be hidden behind a message, whose own button to quit does not ask either. Nor does that of a game which the
        // backend has stopped.
        if (App.Current.Input.IsModal || _Backend.CriticalError)
            return;

        if (_UIWindowsService.GetActiveWindow() is DialogWindow question && question.Id == _QuestionId)
        {
            // The keys that opened the question may still be held down.
            closing.Cancel = !question.IsUsable;
            return;
        }

        AskToQuit();
        closing.Cancel = true;
    }

    void AskToLeave() => Ask("Game/Menu/Leave", "Game/Menu/LeaveQuestion", LeaveNote, isUnasked: false, LeaveBattle);

    /// <summary>Whoever closes the game during an online battle can come back to it, and to its reward.</summary>
    void AskToQuit()
    {
        string? noteKey = null;
        if (HasRewardToLose)
            noteKey = _Room.CanReturn ? "Game/Menu/QuitNote" : LeaveNote;
        Ask("Port/Quit", "Game/Menu/QuitQuestion", noteKey, isUnasked: true, App.Current.Quit);
    }

    void Ask(string actionKey, string questionKey, string? noteKey, bool isUnasked, Action agreed)
    {
        // A warning may have covered the last one.
        _UIWindowsService.CloseWindow(_QuestionId);

        string action = _Localization.Get(actionKey);
        var question = new DialogWindow.SetupData(
            action, _Localization.Get(questionKey), noteKey is null ? "" : _Localization.Get(noteKey),
            CancelText: _Localization.Get("Port/Stay"), OkText: action, OkButtonType: ButtonType.Red)
        {
            // On Windows, F4 also chooses the squadron, which has a screen of its own.
            IgnoreChangeUIPanel = true,
        };
        var parameters = WindowsParameters.DefaultModal with { Critical = true, OpensUnasked = isUnasked };
        _QuestionId = DialogWindow.Ask(_UIWindowsService, parameters, question, agreed);
    }

    void LeaveBattle()
    {
        SignalBus.FireSignal(new PlayerLeaveSignal(_PlayerIdsService.LocalShortPlayerId));
        _SwitchContextService.ReturnToPort();
    }

    /// <summary>The battle has paid, and no key is meant for a squadron any more.</summary>
    void OnEnd()
    {
        App.Current.Closing -= OnClosing;
        CloseWindows();
    }

    void CloseWindows()
    {
        _UIWindowsService.CloseWindow(_QuestionId);
        _UIWindowsService.CloseWindow(_WindowId);
    }
}
