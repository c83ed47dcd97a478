using Quill.Composition;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using Zeph.Pass.Port;
using Zeph.Pass.Windows;
using Zeph.Shell;
using Zeph.Shell.Port;
using Zeph.UI.Windows;

namespace Zeph.Pass;

/// <summary>The pass in port: its tile, the way to its screen, the windows at both ends of a season, and the calendar.</summary>
public sealed class MenuBattlePassService : ILoadableService, IUnloadableService
{
    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly BattlePassPanel _Panel = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly UIWindowGatesService _UIWindowGatesService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>The result of the window that ends a season, held back while the store is processing a pass for that season.</summary>
    BattlePassSeasonEndWindowCloseSignal? _Farewell;

    /// <summary>Whether a season is running. False during a lesson, and between the end of a season and the start of the next.</summary>
    public bool Initialized { get; private set; }

    /// <summary>Null until the player has been shown the pass.</summary>
    public MainPanelBattlePassWidget? PortWidget { get; private set; }

    bool IsPresentationDue => !_Pass.StartBPWindowShowed && _Pass.ShouldShowStartBpWindow;

    public void Load()
    {
        _SignalBus.Subscribe<InitializeMenuBattlePassSignal>(OnInitialize, this);
        _SignalBus.Subscribe<ShowEndSeasonSignal>(OnShowEndSeason, this);
        _SignalBus.Subscribe<OpenBattlePassSignal>(asked => Open(asked.Tab), this);
        _SignalBus.Subscribe<RookiePathStageClaimedSignal>(_ => ShowPortWidget(), this);
        _VantorEventProvider.OnUpdate += WatchCalendar;
    }

    public void Unload() => _VantorEventProvider.OnUpdate -= WatchCalendar;

    public void OpenBattlePassRewardsTab() => Open(BattlePassTab.Rewards);

    public void OpenBattlePassChallengesTab() => Open(BattlePassTab.Challenges);

    /// <summary>When a season is opened for the first time, the window that presents it comes first.</summary>
    void Open(BattlePassTab tab)
    {
        if (!_Pass.HasSeason || _CompositionRoot.SwitchInProgress)
            return;
        if (!_Pass.StartBPWindowShowed)
        {
            _UIWindowsService.ScheduleWindowOpening(
                typeof(BattlePassOpeningWindow), WindowsParameters.Default, null, _ => AskForScreen(tab));
            return;
        }

        if (!_UIPanelService.IsCurrentState<BattlePassUIState>())
            _UIPanelService.SwitchToState<BattlePassUIState>(needSaveHistory: true);
        _Panel.Select(tab, immediate: true);
    }

    /// <summary>Uses a signal, since a window also closes when the port is left, and then nothing may happen.</summary>
    void AskForScreen(BattlePassTab tab) => _SignalBus.FireSignal(new OpenBattlePassSignal(tab));

    /// <summary>Checks the clock instead of counting down: the clock may be changed, or the computer may sleep past midnight.</summary>
    void WatchCalendar()
    {
        // The back key is off while a wheel spins, and no window may cover the wheel either.
        if (_CompositionRoot.SwitchInProgress || _Pass.IsPurchasing || !_EscapeUIService.HardwareEscapeEnable)
            return;

        AnnounceSeasonEnd();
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
        if (!IsPresentationDue)
            return;
        ShowOncePortIsUp(typeof(BattlePassOpeningWindow), isUrgent: false, isWanted: () => IsPresentationDue, closed: wantsPass =>
        {
            if (wantsPass is not true)
                return;
            _UIWindowGatesService.ClearGate(Gates.MenuLoadedGate);
            AskForScreen(BattlePassTab.Rewards);
        });
    }

    /// <summary>Urgent, since the shop would sell passes for the season that has ended until this window closes.</summary>
    void OnShowEndSeason(ShowEndSeasonSignal signal) =>
        ShowOncePortIsUp(typeof(BattlePassSeasonEndWindow), isUrgent: true, isWanted: () => true, closed: rewards =>
        {
            _Farewell = new BattlePassSeasonEndWindowCloseSignal((List<BattlePassRewardDef>?)rewards);
            AnnounceSeasonEnd();
        });

    void AnnounceSeasonEnd()
    {
        if (_Pass.IsPurchasing || _Farewell is not { } farewell)
            return;

        _Farewell = null;
        _SignalBus.FireSignal(farewell);
    }

    /// <param name="isWanted">Asked when a window that had to wait for the port has its turn.</param>
    void ShowOncePortIsUp(Type window, bool isUrgent, Func<bool> isWanted, Action<object?> closed)
    {
        var parameters = WindowsParameters.BattlePassWindowParameters;
        if (_CompositionRoot.SwitchInProgress)
            _UIWindowGatesService.RegisterWindowRequest(
                Gates.MenuLoadedGate, new UIWindowGateRequest(window, _ => isWanted(), parameters, null, closed, isUrgent));
        else
            _UIWindowsService.ScheduleWindowOpening(window, parameters with { OpensUnasked = true }, null, closed);
    }

    void ShowPortWidget()
    {
        bool isShown = Initialized && _Pass.IsOpenToPlayer;
        if (isShown && PortWidget is null)
        {
            PortWidget = new MainPanelBattlePassWidget(_MainPanel[PortPlace.BattlePass]);
            PortWidget.MainButton.Clicked += OpenBattlePassRewardsTab;
            PortWidget.ChallengesButton.Clicked += OpenBattlePassChallengesTab;
        }

        PortWidget?.Shown(isShown);
    }
}
