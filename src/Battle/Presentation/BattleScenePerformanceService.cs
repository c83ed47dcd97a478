/*
 * Gathers frame rate and ping in every update of a battle in progress, and fires one analytics
 * signal when a window of WindowSeconds has passed. Load subscribes Sample only where events may
 * be sent, and Unload detaches it, also when the world is disposed. Sample fills the window and
 * Report sends it with the damage since the last report. A window still open at unloading is not
 * sent.
 */
using Quill.Net;
using Quill.Protocol.Snapshots;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.DebugTools;
using Zeph.Analytics;
using Zeph.Match;
using Zeph.Net;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;

namespace Zeph.Presentation;

/// <summary>Reports frame rate, ping and damage every few seconds of a running battle. Does nothing where no analytics are sent.</summary>
public sealed class BattleScenePerformanceService : ILoadableService, IUnloadableService
{
    const double WindowSeconds = 5;

    [Dependency] readonly AnalyticsEventSender _Sender = null!;
    [Dependency] readonly BattleAnalyticsService _BattleAnalyticsService = null!;
    [Dependency] readonly BattleAnalyzeStatisticsService _BattleAnalyzeStatisticsService = null!;
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly FPSCounterService _FPSCounter = null!;
    [Dependency] readonly IGameServer _GameServer = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly App _App = App.Current;
    ScenePerformanceData _Window;
    /// <summary>
    /// Null until the first sample of a running battle, so time spent waiting before it does not
    /// count.
    /// </summary>
    double? _WindowEnd;
    /// <summary>
    /// Running totals as of the last report, from which the next one takes its differences.
    /// </summary>
    int _LastDealDamage, _LastReceiveDamage;

    public void Load()
    {
        if (!_Sender.IsCounting || !_BattleAnalyticsService.CanSendGameEvent)
            return;
        _VantorEventProvider.OnUpdate += Sample;
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => Unload(), this);
    }

    public void Unload()
    {
        _VantorEventProvider.OnUpdate -= Sample;
        _SignalBus.UnSubscribeFromAll(this);
    }

    void Sample()
    {
        if (_GameStateService.CurrentGameState != GameState.InProgress)
            return;

        double now = _App.Clock.RealTime;
        _WindowEnd ??= now + WindowSeconds;
        _Window.Sample(_FPSCounter.CurrentFPS, _GameServer.Ping);
        // The sample that closes a window still belongs to it. With a first sample at 100 the
        // window ends at 105; if the next frame past that comes at 105.2, it reports and the new
        // window ends at 110.2.
        if (now < _WindowEnd)
            return;

        Report();
        _Window = default;
        _WindowEnd = now + WindowSeconds;
    }

    void Report()
    {
        uint ship = _BattleAnalyzeStatisticsService.GetPlayerShipId(_PlayerIdsService.LocalPlayerId);
        // The total is cut to a whole number before the subtraction, so a fraction dropped here
        // still counts in a later report.
        int dealt = (int)_DamageStatistics.GetPlayerTotalDamage(_PlayerIdsService.LocalShortPlayerId);
        int received = (int)_DamageStatistics.GetDamageReceived(ship);
        var vehicle = _BattleAnalyzeStatisticsService.GetLocalPlayerCurrentVehicle();
        _SignalBus.FireSignal(new AnalyticsScenePerformanceSignal(
            _AccountInfoService.BattlesCount, _MatchmakerMatchInfo.RoomName, _MatchmakerMatchInfo.Map,
            _Window.MinFps, _Window.AvgFps, _Window.AvgPing, _Window.MaxPing, _Window.Lags, _Window.Spikes,
            _BattleAnalyzeStatisticsService.GetCoordinatesStr(ship), _App.Graphics.Quality.Level, _App.TargetFrameRate,
            dealt - _LastDealDamage, received - _LastReceiveDamage, vehicle.ItemId, vehicle.Type));
        // Stored only after the signal has been built from the old values: totals of 1200 and then
        // 1500 report 300.
        _LastDealDamage = dealt;
        _LastReceiveDamage = received;
    }
}
