/*
 * Collects how the battle ended for the local player and puts it on the result screen, then turns
 * buttons, keys and a countdown into the way on. SetMatchResult and SetPlayerResult only store or
 * prepare their data; GameEndSignal switches the UI to MatchEndUIState, and that state's enter
 * callback fills and presents the panel. While the screen is open, Update refreshes the figures
 * and maps keys to button clicks, so a key runs the same handlers as the pointer. The exit
 * callback stops the countdown and gives up the back key, and the screen can be entered again
 * after a spell of watching.
 */
using Quill.Composition;
using Quill.Localization;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.Progress.Battles;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Tables;
using Zeph.Analytics;
using Zeph.Audio;
using Zeph.Contexts;
using Zeph.Devices;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Challenges;
using Zeph.Profile.Tutorials;
using Zeph.UI;

namespace Zeph.Hud.Results;

/// <summary>Fills the result screen, and leads on from it: to the next battle, to the port, or back to watching.</summary>
public sealed class ShowBattleResultService : HudService, ILeaversResult
{
    const float ReturnPortSeconds = 120;

    [Dependency] readonly ResultPanelSettings _Panel = null!;
    [Dependency] readonly BattleResultDataService _ResultData = null!;
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;
    [Dependency] readonly PlayerBattleStatisticsService _PlayerBattleStatistics = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly HolidayEventModule _HolidayEventModule = null!;
    [Dependency] readonly BattleQualityService _BattleQualityService = null!;
    [Dependency] readonly BattleAnalyticsService _BattleAnalyticsService = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly PlayersGameStatesService _PlayersGameStates = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly GameStartService _GameStartService = null!;
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly TutorialService _TutorialService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;

    /// <summary>
    /// One instance is made in OnLoad and used for both adding and removing, so that leaving the
    /// screen takes away the very action that opening it added.
    /// </summary>
    BackButtonFuncAction? _BackKey;
    /// <summary>
    /// Empty until SetPlayerResult has run, so ShowDeeds can fill the screen without them.
    /// </summary>
    IReadOnlyList<RewardDef> _Rewards = [], _DailyBonus = [];
    MatchResult? _MatchResult;
    EndReason _EndReason;
    /// <summary>
    /// _IsShowResult turns true at the first opening and stays so: later openings skip the verdict
    /// show, and TryShowToLeaver refuses. _IsLeaving is likewise never taken back.
    /// </summary>
    bool _IsSettledEarly, _IsShowResult, _IsLeaving, _SendedAnalyticsAction;
    /// <summary>
    /// The whole second that ShowBattle last showed; Update compares the clock with it to refresh
    /// once per second instead of each frame.
    /// </summary>
    int _ShownSecond;

    /// <summary>
    /// Follows from SetMatchResult alone; whether SetPlayerResult has run makes no difference.
    /// </summary>
    public bool IsSettled => _MatchResult is not null;

    bool MatchIsOver => _GameStateService.CurrentGameState is GameState.Finished;

    /// <summary>A leaver may still have aircraft that fly on, so there is nothing to watch from here.</summary>
    bool CanWatch => !MatchIsOver && !_IsLeaving;

    /// <summary>The next battle, or the port while a lesson waits there.</summary>
    Button WayOut => _Panel.NextBattleButton.Object.Active ? _Panel.NextBattleButton : _Panel.GoToMenuButton;

    /// <summary>
    /// Back to watching while other humans still fight: a player who starts the next battle now would sail it without them.
    /// </summary>
    Button WayOn => CanWatch && OtherHumansFight ? _Panel.BackButton : WayOut;

    /// <summary>
    /// A player's position in the config list serves as their id, so the list must keep the order
    /// in which ids are given out. Bots, local players and those who can no longer play do not
    /// count.
    /// </summary>
    bool OtherHumansFight => _PlayerConfigs.Players.Index().Any(player => !player.Item.IsBot
        && !_PlayerIdsService.IsLocal((byte)player.Index) && _PlayersGameStates.GetPlayerState((byte)player.Index).CanPlay);

    bool IsOpen => _UIPanelService.CurrentState is MatchEndUIState;

    /// <summary>
    /// Shared by Update and OnBackKey, so that no key acts on the screen under an open window,
    /// during a change of context, or while presses are still ignored.
    /// </summary>
    bool TakesKeys => IsOpen && !_Panel.IgnoresPresses && !_UIWindowsService.AnyWindow && !_CompositionRoot.SwitchInProgress;

    public void SetMatchResult(MatchResult result, EndReason reason)
    {
        _MatchResult = result;
        _EndReason = reason;
        SignalBus.FireSignal(new MatchResultShowSignal(HasWon: result is MatchResult.Win));
    }

    /// <summary>Nothing of this shows before the screen opens.</summary>
    public void SetPlayerResult(BattleOutcome outcome)
    {
        // Taken at the moment of settling and kept, since the match may be over by the time
        // ShowDeeds passes it on.
        _IsSettledEarly = !MatchIsOver;
        var player = _ResultData.GetPlayerData();
        string battleType = outcome.BattleDescriptor.BattleType;
        // The cast drops the fraction: a rating of 7.8 looks up the quality scale and grades of
        // rank 7.
        int rank = (int)player.ItemRating;
        _Panel.ShipView.Setup(player);
        _Panel.BattleQualityResultView.SetBattleQuality(
            _BattleQualityService.RemapToVisualBattleQuality(battleType, (float)outcome.BattleQuality, rank),
            _BattleQualityService.GetMaxVisualBattleQuality(battleType, rank),
            [.. _BattleQualityService.GetGrades(battleType, rank).Select(grade => grade.BattleQualityType)]);
        bool knowsHolidays = _RookiePathService.IsFeatureAvailable(Feature.EventPreview);
        bool gainsExperience = !_AccountInfoService.CheckIsMaxLevel(outcome.OldLevel);
        // Holiday currency is left out while the event feature is unavailable, and experience once
        // the old level is the highest. The daily bonus also loses entries with a count of zero.
        _Rewards = [.. outcome.Rewards.Where(IsKnown)];
        _DailyBonus = [.. outcome.DailyBonus.Where(reward => reward.Count > 0 && IsKnown(reward))];
        // The callback gives 0 for the highest level, which has no next one to fill, instead of
        // asking for its experience.
        _Panel.LevelUpView.AddExp(outcome.OldLevel, outcome.OldExperience, outcome.RewardOf(ExperienceConstants.ExperienceItemId),
            level => _AccountInfoService.CheckIsMaxLevel(level) ? 0 : _AccountInfoService.GetLevelExperience(level));

        bool IsKnown(RewardDef reward) => reward.TemplateId switch
        {
            CurrencyConstants.HolidayCurrencyItemId => knowsHolidays,
            ExperienceConstants.ExperienceItemId => gainsExperience,
            _ => true,
        };
    }

    /// <summary>
    /// Opens the screen for a player who leaves early. Returns false, and does nothing, if there is
    /// no result yet or the screen has already been shown.
    /// </summary>
    public bool TryShowToLeaver()
    {
        if (_MatchResult is null || _IsShowResult)
            return false;

        // Must precede the signal: the signal opens the screen, which reads CanWatch to decide on
        // the back button and the selected button.
        _IsLeaving = true;
        SignalBus.FireSignal(new GameEndSignal());
        return true;
    }

    protected override void OnLoad()
    {
        _Panel.LevelUpView.Audio = _AudioService;
        _Panel.TeamResultButton.Clicked += () => SendAnalyticsAction(BattleResultPanelAction.team_score);
        _Panel.BackButton.Clicked += () => _UIPanelService.SwitchToState<ObserverUIState>(needSaveHistory: true);
        _Panel.GoToMenuButton.Clicked += GoToMenu;
        _Panel.NextBattleButton.Clicked += StartNextBattle;

        // A lesson that is due waits in the port.
        bool lessonIsDue = _TutorialService.CanStartMenuEquipTutorial(out _) || _TutorialService.CanStartRookiePathTutorial(out _);
        // WayOut checks whether this button is active, so hiding it also sends the play key to the
        // port. The lessons are checked once, at load.
        _Panel.NextBattleButton.Shown(!lessonIsDue);
        _UIPanelService.AddCallbackToState<MatchEndUIState>(UIPanelService.CallbackType.Enter, OnShowMatchEndUI);
        _UIPanelService.AddCallbackToState<MatchEndUIState>(UIPanelService.CallbackType.Exit, OnHideMatchEndUI);
        _BackKey = new BackButtonFuncAction(OnBackKey);
        Listen<GameEndSignal>(_ => _UIPanelService.SwitchToState<MatchEndUIState>(needSaveHistory: true));
    }

    protected override void Update()
    {
        var keys = _InputService.Interface;
        // Each press starts the pause again, so the screen listens only after the player has let
        // go of the controls for its full length.
        if (_Panel.IgnoresPresses && keys.PressesAnything)
            _Panel.IgnorePresses();

        // A player who is away gets the whole time once they are back.
        if (IsOpen && !App.Current.HasFocus)
            StartWayHome();
        // With 312 shown, nothing happens until the clock reaches 313. The personal part is left
        // alone while anything still appears, so it is not set up anew in the middle of its show.
        if (IsOpen && !MatchIsOver && (int)_GameStateService.GetTimeWithStartGameInProgress() != _ShownSecond)
        {
            ShowBattle();
            if (!_Panel.IsPresenting)
                ShowDeeds();
        }

        // The order of the branches matters. Before the buttons can be read, a press only ends the
        // show; once they can, the play key leaves at once even if parts are still appearing,
        // while other keys first finish the show. Going on and turning pages come last, when
        // nothing is left to skip.
        if (!TakesKeys)
            return;

        // Friends who press Space together meet in the next battle, so it must not take one of them a second press.
        if (_Panel.ShowsButtons && keys.WantsPlay)
            Click(WayOut);
        else if (_Panel.IsPresenting && keys.PressesAnything)
            _Panel.Skip();
        else if (keys.WantsToGoOn)
            Click(WayOn);
        else if (keys.Previous.WasPressed)
            Click(_Panel.PersonalResultButton);
        else if (keys.Next.WasPressed)
            Click(_Panel.TeamResultButton);
    }

    static void Click(Button button)
    {
        if (button.IsInteractable)
            button.Click();
    }

    bool OnBackKey()
    {
        if (TakesKeys)
        {
            // Read before Skip, which finishes the panel and thereby makes ShowsButtons true. Read
            // afterwards, the press that ends the verdict would also leave the screen.
            bool isAnswer = _Panel.ShowsButtons;
            _Panel.Skip();
            // Unlike WayOn, this goes back to watching even when only bots are left fighting.
            if (isAnswer)
                Click(CanWatch ? _Panel.BackButton : _Panel.GoToMenuButton);
        }

        return false;
    }

    void OnShowMatchEndUI()
    {
        ShowDeeds();
        ShowBattle();

        byte team = _TeamService.GetPlayerTeam(_PlayerIdsService.LocalShortPlayerId);
        // Null while the match runs. A sunk player with a defeat and no team reason then reads
        // "Game/Result/Sunk/GoesOn"; on reopening after the team has won, "Game/Result/Sunk/Win".
        MatchResult? teamResult = MatchIsOver ? _GameStateService.ResultFor(team) : null;
        // Without a stored result the player counts as defeated. _IsShowResult may be set only
        // after this call, which takes the first opening from it.
        _Panel.Present(Verdict.Of(_MatchResult ?? MatchResult.Defeat, _EndReason, teamResult), isFirstTime: !_IsShowResult);
        _IsShowResult = true;
        _Panel.AllowWatching(CanWatch);
        WayOn.Select();
        StartWayHome();
        _EscapeUIService.AddBackButtonAction(_BackKey!);
    }

    /// <summary>
    /// Starts over at the full time with each call. Update calls it every frame without focus, so
    /// the countdown really begins when the player returns.
    /// </summary>
    void StartWayHome() => _Panel.ReturnPortTimerController.StartDescendingTimer(ReturnPortSeconds, ReturnPort);

    /// <summary>Runs again each second while others still fight.</summary>
    void ShowBattle()
    {
        var allies = _ResultData.GetTeam(allies: true);
        var enemies = _ResultData.GetTeam(allies: false);
        _Panel.AlphaPlayers.Show(allies);
        _Panel.BravoPlayers.Show(enemies);
        // Stored before SetBattle, which shows this same whole second as the length: 312.9 becomes
        // 05:12.
        _ShownSecond = (int)_GameStateService.GetTimeWithStartGameInProgress();
        _Panel.ResultView.SetBattle(
            LocalizedString.GetValue("MapName/" + _MatchmakerMatchInfo.Map), TimeSpan.FromSeconds(_ShownSecond),
            allies.Count(player => player.Hull > 0), enemies.Count(player => player.Hull > 0));
    }

    /// <summary>The player's shots and fires still count after their ship is lost, here as in the tables.</summary>
    void ShowDeeds()
    {
        byte player = _PlayerIdsService.LocalShortPlayerId;
        int damage = (int)_DamageStatistics.GetPlayerTotalDamage(player);
        // The running event's own token replaces only the look of the holiday currency; the count
        // stays as it was.
        string eventToken = _HolidayEventModule.CurrentEvent?.TokenLook ?? CurrencyConstants.HolidayCurrencyItemId;
        var bonus = _DailyBonus.Select(each =>
            _TextIcons.Price(each.TemplateId == CurrencyConstants.HolidayCurrencyItemId ? eventToken : each.TemplateId, each.Count));
        var achievements = _PlayerBattleStatistics.GetAchievementsProgress(player);
        _Panel.PersonalResultView.Setup(damage, achievements, _Rewards, string.Join("  ", bonus), eventToken, _IsSettledEarly);
    }

    void OnHideMatchEndUI()
    {
        // Otherwise the countdown could take a player to the port who has gone back to watching.
        _Panel.ReturnPortTimerController.StopTimer();
        _Panel.Skip();
        _EscapeUIService.RemoveBackButtonAction(_BackKey!);
    }

    /// <summary>Starts an ordinary battle: the developers' battle options apply only to one that is started in the port.</summary>
    void StartNextBattle()
    {
        // A second click during the change of context must not start another battle.
        if (_CompositionRoot.SwitchInProgress)
            return;

        SendAnalyticsAction(BattleResultPanelAction.to_battle);
        _Panel.Skip();
        _GameStartService.StartGame(
            GameStartParameters.AnyTeam, _MatchmakerMatchInfo.Map, forceScene: false, botOnly: false, debug: default);
    }

    /// <summary>The button itself leads to the port.</summary>
    void GoToMenu()
    {
        SendAnalyticsAction(BattleResultPanelAction.to_port);
        _Panel.Skip();
    }

    /// <summary>
    /// Called by the countdown, so no action of the player is reported.
    /// </summary>
    void ReturnPort()
    {
        _Panel.Skip();
        _SwitchContextService.ReturnToPort();
    }

    /// <summary>Only the first thing that the player does here is reported.</summary>
    void SendAnalyticsAction(BattleResultPanelAction action)
    {
        // When sending is not possible the flag stays unset, so a later action can still be the
        // one reported. After a look at the team page, going to battle is not.
        if (_SendedAnalyticsAction || !_BattleAnalyticsService.CanSendGameEvent)
            return;

        _SendedAnalyticsAction = true;
        SignalBus.FireSignal(new AnalyticsBattleResultPanelActionSignal(
            _AccountInfoService.BattlesCount, _MatchmakerMatchInfo.RoomName, _MatchmakerMatchInfo.Map, $"{_MatchResult}", action));
    }
}
