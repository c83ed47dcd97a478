using Quill.Composition;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using TamberLib.State.Commands;
using Vantor.Interface;
using VantorDI;
using Zeph.Pass.Parts;
using Zeph.Pass.Port;
using Zeph.Pass.Windows;
using Zeph.Shell;
using Zeph.Shell.Port;
using Zeph.Signals;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Pass;

/// <summary>The pass in port: its tile, the way to its screen, the windows at both ends of a season, and the calendar.</summary>
public sealed class MenuBattlePassService : ILoadableService, IUnloadableService
{
    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly BattlePassPanel _Panel = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly UIWindowGatesService _Gates = null!;
    [Dependency] readonly IWindowsService _Windows = null!;
    [Dependency] readonly UIPanelService _UIService = null!;
    [Dependency] readonly EscapeUIService _Escape = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly VantorEventProvider _EventProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>The answer of the window that takes leave of a season, held back while the store is at work on a pass for it.</summary>
    BattlePassSeasonEndWindowCloseSignal? _Farewell;

    /// <summary>A season is running. Not so during a lesson, nor between a season's end and the start of the next.</summary>
    public bool Initialized { get; private set; }

    /// <summary>Null until the player has been shown the pass.</summary>
    public MainPanelBattlePassWidget? PortWidget { get; private set; }

    public void Load()
    {
        _SignalBus.Subscribe<InitializeMenuBattlePassSignal>(OnInitialize, this);
        _SignalBus.Subscribe<ShowEndSeasonSignal>(OnShowEndSeason, this);
        _SignalBus.Subscribe<OpenBattlePassSignal>(_ => OpenBattlePassRewardsTab(), this);
        _SignalBus.Subscribe<RookiePathStageClaimedSignal>(_ => ShowPortWidget(), this);
        _EventProvider.OnUpdate += WatchCalendar;
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        _EventProvider.OnUpdate -= WatchCalendar;
    }

    public void OpenBattlePassRewardsTab() => Open(BattlePassTab.Rewards);

    public void OpenBattlePassChallengesTab() => Open(BattlePassTab.Challenges);

    /// <summary>The first way into a season leads through the window that presents it.</summary>
    void Open(BattlePassTab tab)
    {
        if (!_Pass.HasSeason || _CompositionRoot.SwitchInProgress)
            return;
        if (!_Pass.StartBPWindowShowed)
        {
            SharedLogicCommand.BattlePassModule.SetStartBPWindowShowed();
            _Windows.ScheduleWindowOpening(typeof(BattlePassOpeningWindow), WindowsParameters.Default, null, _ => AskForScreen());
            return;
        }

        if (!_UIService.IsCurrentState<BattlePassUIState>())
            _UIService.SwitchToState<BattlePassUIState>(needSaveHistory: true);
        _Panel.Select(tab, immediate: true);
    }

    /// <summary>By signal, since a window also closes when the port is left, and then nobody listens.</summary>
    void AskForScreen() => _SignalBus.FireSignal(new OpenBattlePassSignal());

    /// <summary>The clock itself is asked, and no countdown: it may be set, or the computer may sleep through a midnight.</summary>
    void WatchCalendar()
    {
        // The back key is off while a wheel spins, which no window may cover either.
        if (_CompositionRoot.SwitchInProgress || _Pass.IsPurchasing || !_Escape.HardwareEscapeEnable)
            return;

        TakeLeaveOfSeason();
        if (!Initialized)
            return;
        if (_Pass.SeasonEnd)
        {
            Initialized = false;
            ShowPortWidget();
            _Pass.CheckSeasonEnd();
        }
        else if (_Pass.DailyChallengesUpdateAvailable)
        {
            _Pass.RefreshDailys(force: false);
        }
    }

    void OnInitialize(InitializeMenuBattlePassSignal signal)
    {
        Initialized = true;
        ShowPortWidget();
        if (_Pass.StartBPWindowShowed || !_Pass.ShouldShowStartBpWindow)
            return;
        SharedLogicCommand.BattlePassModule.SetStartBPWindowShowed();
        ShowOncePortIsUp(typeof(BattlePassOpeningWindow), isUrgent: false, closed: _ =>
        {
            _Gates.ClearGate(Gates.MenuLoadedGate);
            AskForScreen();
        });
    }

    /// <summary>Until it closes the shop would sell passes for the season that has ended, so it waits for nothing.</summary>
    void OnShowEndSeason(ShowEndSeasonSignal signal) => ShowOncePortIsUp(typeof(BattlePassSeasonEndWindow), isUrgent: true, closed: rewards =>
    {
        _Farewell = new BattlePassSeasonEndWindowCloseSignal((List<BattlePassRewardDef>?)rewards);
        TakeLeaveOfSeason();
    });

    void TakeLeaveOfSeason()
    {
        if (_Pass.IsPurchasing || _Farewell is not { } farewell)
            return;

        _Farewell = null;
        _SignalBus.FireSignal(farewell);
    }

    void ShowOncePortIsUp(Type window, bool isUrgent, Action<object?> closed)
    {
        var parameters = WindowsParameters.BattlePassWindowParameters;
        if (_CompositionRoot.SwitchInProgress)
            _Gates.RegisterWindowRequest(
                Gates.MenuLoadedGate, new UIWindowGateRequest(window, _ => true, parameters, null, closed, isUrgent));
        else
            _Windows.ScheduleWindowOpening(window, parameters, null, closed);
    }

    void ShowPortWidget()
    {
        bool isShown = Initialized && _Pass.IsOpenToPlayer;
        if (isShown && PortWidget is null)
        {
            PortWidget = PassWidget.Build<MainPanelBattlePassWidget>(_MainPanel[PortPlace.BattlePass]);
            PortWidget.MainButton.Clicked += OpenBattlePassRewardsTab;
            PortWidget.ChallengesButton.Clicked += OpenBattlePassChallengesTab;
        }

        PortWidget?.Shown(isShown);
    }
}
