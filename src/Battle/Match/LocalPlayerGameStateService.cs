/*
 * Follows the local player from unit to unit and finally out of play. A DeadSignal for the
 * controlled unit starts the ChangeControl coroutine, which looks for a successor and asks for it
 * with a ChangeControlIntentionSignal; the arrival of control anywhere stops it. A
 * PlayerGameStateUpdateSignal without CanPlay shows the dead screen and starts BecomeObserver,
 * which goes on to the observer screen only if the player has also lost. Once GameEndSignal has
 * set _IsOver, neither path changes anything more.
 */
using System.Collections;
using Quill.Referee.Pawns;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Zeph.Core;
using Zeph.Hud;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.UI;

namespace Zeph.Match;

/// <summary>
/// The local player's state in the battle. It passes control on when the controlled unit dies, and switches to watching when none is left.
/// </summary>
public sealed class LocalPlayerGameStateService : ILoadableService, IUnloadableService, IPlayerGameState
{
    /// <summary>
    /// With a living wingman control passes on after 0.5 s, otherwise after 0.5 + 2 = 2.5 s.
    /// </summary>
    const float WingmanSeconds = 0.5f, MourningSeconds = 2;
    const float DeadScreenSeconds = 5, ObserverScreenDelay = 0.5f;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly World _World = null!;

    readonly LivingPawns _LivingPawns = new();
    /// <summary>
    /// Null until Inject is called; until then WantedId is null and no transition is recognised.
    /// </summary>
    ChangeCameraTargetService? _ChangeCameraTargetService;
    Routine? _HandOver, _WayToObserver;
    bool _IsOver;

    public bool LocalCanPlay { get; private set; } = true;
    public bool LocalLose { get; private set; }

    /// <summary>The game id of the unit to which the player is changing; null while there is no change.</summary>
    public uint? WantedId => _ChangeCameraTargetService?.WantedId;

    public void Load()
    {
        _Container.Inject(_LivingPawns);
        _SignalBus.Subscribe<PlayerGameStateUpdateSignal>(ReceiveStateUpdate, this);
        _SignalBus.Subscribe<DeadSignal>(OnDead, this);
        _SignalBus.Subscribe<LocalPlayerControlChangedSignal>(_ => _VantorEventProvider.Stop(_HandOver), this);
        _SignalBus.Subscribe<GameEndSignal>(_ => EndBattle(), this);
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => Unload(), this);
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        _VantorEventProvider.Stop(_HandOver);
        _VantorEventProvider.Stop(_WayToObserver);
    }

    /// <summary>For a service that is loaded later than this one.</summary>
    public void Inject(ChangeCameraTargetService changeCameraTargetService) => _ChangeCameraTargetService = changeCameraTargetService;

    /// <summary>
    /// The way to the observer screen is not stopped here; BecomeObserver checks _IsOver after each
    /// of its waits instead.
    /// </summary>
    void EndBattle()
    {
        _IsOver = true;
        _VantorEventProvider.Stop(_HandOver);
    }

    /// <summary>
    /// LocalCanPlay only ever falls and LocalLose only ever rises, so each of the two steps happens
    /// at most once, however often the same state is reported.
    /// </summary>
    void ReceiveStateUpdate(PlayerGameStateUpdateSignal update)
    {
        if (_IsOver || !_PlayerIdsService.IsLocal(update.ShortPlayerId))
            return;
        if (LocalCanPlay && !update.CanPlay)
            SetCantPlay(update.ShortPlayerId);
        if (LocalLose || !update.Lose)
            return;
        LocalLose = true;
        _SignalBus.FireSignal(new PlayerLoseSignal(update.ShortPlayerId));
        Log.Info("You have already lost");
    }

    void SetCantPlay(byte player)
    {
        LocalCanPlay = false;
        _SignalBus.FireSignal(new CantPlaySignal(player));
        _UIPanelService.SwitchToState<DeadUIState>(needSaveHistory: true);
        _SignalBus.FireSignal(new ZoomChangedSignal(ZoomEnabled: false));
        _WayToObserver = _VantorEventProvider.Start(BecomeObserver());
        Log.Info("Set cant play");
    }

    /// <summary>
    /// LocalLose is read after the wait, not before, so a loss reported up to 5 s after the last
    /// unit's death still counts. The observer screen then follows at about 5.5 s.
    /// </summary>
    IEnumerator BecomeObserver()
    {
        yield return Wait.RealSeconds(DeadScreenSeconds);
        if (!LocalLose || _IsOver)
            yield break;
        _SignalBus.FireSignal(new EnableObserverPanelSignal());
        yield return Wait.RealSeconds(ObserverScreenDelay);

        // If the battle has ended meanwhile, the player is looking at the result.
        if (!_IsOver)
            _UIPanelService.SwitchToState<ObserverUIState>(needSaveHistory: true);
    }

    void OnDead(DeadSignal dead)
    {
        if (_IsOver || !LocalCanPlay || !_PlayerIdsService.IsLocal(dead.ShortPlayerId) || _LivingPawns.IsOut(dead.ShortPlayerId))
            return;
        // Other deaths in the fleet leave control alone. The unit to which the camera is on its
        // way counts like the controlled one; without a camera service the comparison with true
        // fails, and only the tags decide.
        if (!IsControledPawn(dead.Entity) && _ChangeCameraTargetService?.IsTransitionTo(dead.Entity) != true)
            return;
        // A new death replaces a pending hand-over, so that two coroutines never ask for control
        // at once.
        _VantorEventProvider.Stop(_HandOver);
        _HandOver = _VantorEventProvider.Start(ChangeControl(dead.ShortPlayerId, dead.GameId));
    }

    bool IsControledPawn(Entity pawn) => _World.Has<LocalPlayerControlTag>(pawn) || _World.Has<DesiredCameraTargetTag>(pawn);

    IEnumerator ChangeControl(byte player, uint deadGameId)
    {
        yield return Wait.Seconds(WingmanSeconds);
        if (FindWingman(deadGameId) is null)
            yield return Wait.Seconds(MourningSeconds);

        // The player may have chosen a unit by now. Its arrival stops this coroutine; if there is none, this goes on.
        while (WantedId is not null)
            yield return null;
        // The wingman is sought again, because the one found before the waits may have died since.
        // If there is no suitable pawn either, no signal is sent.
        if ((FindWingman(deadGameId) ?? _LivingPawns.GetSuitablePawn(player)) is { } next)
            _SignalBus.FireSignal(new ChangeControlIntentionSignal(next));
    }

    /// <summary>
    /// Null without a squadron service, for a unit outside a squadron, and for a squadron with
    /// nobody left alive.
    /// </summary>
    uint? FindWingman(uint gameId) => _SquadronInfoService?.IsSquadronMember(gameId) == true
        ? _World.FirstLivingMemberOf(_SquadronInfoService.GetSquadronGameId(gameId))
        : null;
}
