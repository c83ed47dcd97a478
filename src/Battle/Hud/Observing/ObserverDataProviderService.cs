/*
 * Keeps a list of buttons for allied ships, one per player, and decides which unit the camera
 * follows. Spawns, deaths, standings, camera signals, clicks and keys come in through OnLoad.
 * Whatever calls for another unit goes through WatchFirstOf, which takes the first candidate that
 * is alive and spawned and hands it to ChangeTarget. There LastSelectGameId changes, the camera is
 * asked to move and the buttons are marked anew. If no candidate qualifies, the target stays as it
 * is.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Referee.Pawns;
using Quill.Signals;
using Zeph.Hud.Desk;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.UI;

namespace Zeph.Hud.Observing;

/// <summary>Lets a player who has nothing left watch their allies, and moves the camera on when the watched unit is lost.</summary>
public sealed class ObserverDataProviderService : HudService
{
    const float ChangeDelay = 0.3f, ChangeLifetime = 1;

    [Dependency] readonly ObserverPanelSettings _Panel = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;

    /// <summary>The allies who can still play, in the order in which their ships came.</summary>
    readonly List<StatusShipButton> _Allies = [];

    /// <summary>The unit to which the camera was last sent; null until watching begins.</summary>
    public uint? LastSelectGameId { get; private set; }

    /// <summary>
    /// The target is stored before the signal goes out, so a handler that reads LastSelectGameId
    /// finds the new unit. Naming the present target again does nothing, and several callers rely
    /// on that.
    /// </summary>
    public void ChangeTarget(uint gameId)
    {
        if (gameId == LastSelectGameId)
            return;
        LastSelectGameId = gameId;
        SignalBus.FireSignal(new ChangeCameraTargetIntentionSignal(gameId, ChangeDelay, ChangeLifetime));
        foreach (var ally in _Allies)
            ally.SetSelect(IsWatched(ally));
    }

    protected override void OnLoad()
    {
        Listen<SpawnSignal>(OnSpawn);
        Listen<DeadSignal>(OnDeath);
        Listen<PlayerGameStateUpdateSignal>(OnStanding);
        Listen<InertiaFinishSignal>(OnCameraAtRest);
        Listen<CameraTargetCleanSignal>(OnViewGone);
        // The units are looked up when the signal comes, so allies listed after loading are
        // included.
        Listen<EnableObserverPanelSignal>(_ => WatchFirstOf(_Allies.SelectMany(PawnsOf)));
        _Panel.ViewResultButton.Clicked += () => _UIPanelService.SwitchToState<MatchEndUIState>(needSaveHistory: true);
        _Panel.HideButton.Clicked += ToggleInterface;
        _Panel.OnAction(BattleActions.NextWeapon, () => WatchNeighbour(1)).OnAction(BattleActions.Right, () => WatchNeighbour(1));
        _Panel.OnAction(BattleActions.PreviousWeapon, () => WatchNeighbour(-1)).OnAction(BattleActions.Left, () => WatchNeighbour(-1));
    }

    protected override void Update()
    {
        _Panel.Content.Shown(_UIPanelService.CurrentState is not ObserverHideUIState);
        if (LastSelectGameId is null)
            return;
        foreach (var ally in _Allies)
        {
            // A ship whose entity no longer yields health leaves its bar at the last value.
            if (World.TryGet(ally.Ship, out HealthData health))
                ally.Healthbar.UpdateHealth(health);
        }
    }

    void OnSpawn(SpawnSignal spawn)
    {
        bool isAlly = _TeamService.IsAlly(spawn.ShortPlayerId, _PlayerIdsService.LocalShortPlayerId);
        if (!isAlly || spawn.PawnTypeData.PawnType is not PawnType.Ship)
            return;
        // A button is bound to the entity of one ship, so a further spawn of the same player
        // replaces it. The new button goes to the end of the list, which is also the order of the
        // keys.
        RemoveAlly(spawn.ShortPlayerId);
        var ally = new StatusShipButton(_Panel.ButtonsContainer, spawn, _PlayerConfigs.Players[spawn.ShortPlayerId].Nickname);
        ally.Button.Clicked += () => Watch(ally);
        _Allies.Add(ally);
    }

    void OnStanding(PlayerGameStateUpdateSignal standing)
    {
        if (!standing.CanPlay)
            RemoveAlly(standing.ShortPlayerId);
    }

    void RemoveAlly(byte player)
    {
        if (_Allies.Find(ally => ally.Player == player) is not { } gone)
            return;
        _Allies.Remove(gone);
        gone.RectTransform.Object.Destroy();
    }

    /// <summary>The camera moves on at once to a wingman or if there is no wreck; after any other loss it first comes to rest.</summary>
    void OnDeath(DeadSignal dead)
    {
        if (dead.GameId != LastSelectGameId)
            return;
        if (_SquadronInfoService.IsSquadronMember(dead.GameId))
        {
            var squadron = _SquadronInfoService.GetSquadronParticipants(_SquadronInfoService.GetSquadronGameId(dead.GameId));
            WatchFirstOf(squadron.Where(member => member != dead.GameId));
        }

        // Holds only if no wingman has taken over above, since that would have changed
        // LastSelectGameId.
        if (dead.GameId == LastSelectGameId && !World.LeavesWreck(dead.Entity))
            WatchNextAfter(dead.GameId);
    }

    /// <summary>
    /// Changes nothing while the watched unit is alive and spawned: WatchNextAfter tries that unit
    /// first, and ChangeTarget ignores the present target.
    /// </summary>
    void OnCameraAtRest(InertiaFinishSignal rest)
    {
        if (!rest.IsLocalPlayer && LastSelectGameId is { } watched)
            WatchNextAfter(watched);
    }

    /// <summary>An airplane's wreck disappears before the camera has come to rest, so that moment never comes.</summary>
    void OnViewGone(CameraTargetCleanSignal clean)
    {
        if (clean.Target.GameId == LastSelectGameId)
            WatchNextAfter(clean.Target.GameId);
    }

    /// <summary>
    /// Tries the unit itself, then its player's pawns, then the allies in list order, so the view
    /// stays with one player as long as they have something left.
    /// </summary>
    void WatchNextAfter(uint lost) =>
        WatchFirstOf([lost, .. _PawnService.GetPlayerPawns(lost.GetShortPlayerId()), .. _Allies.SelectMany(PawnsOf)]);

    /// <summary>
    /// Picking the ally who is already watched does not pull the camera off a living unit of
    /// theirs. The target cannot be null at the second test, because IsWatched is false without
    /// one.
    /// </summary>
    void Watch(StatusShipButton ally)
    {
        if (!IsWatched(ally) || !_HealthService.IsAlive(LastSelectGameId!.Value))
            WatchFirstOf(PawnsOf(ally));
    }

    /// <summary>
    /// Goes round the list in both directions: with three allies, a step of -1 from index 0 gives
    /// (0 - 1 + 3) % 3 = 2. If no listed ally is watched, Max turns the -1 of FindIndex into 0, so
    /// a step of 1 leads to index 1. A neighbour without a living unit leaves the camera where it
    /// is.
    /// </summary>
    void WatchNeighbour(int step)
    {
        if (_Allies.Count > 0)
            Watch(_Allies[(Math.Max(_Allies.FindIndex(IsWatched), 0) + step + _Allies.Count) % _Allies.Count]);
    }

    void WatchFirstOf(IEnumerable<uint> units)
    {
        foreach (uint unit in units)
        {
            if (!_HealthService.IsAlive(unit) || !_PawnSpawnService.IsSpawned(unit))
                continue;
            ChangeTarget(unit);
            return;
        }
    }

    /// <summary>
    /// Compares players and not units, so the mark stays while the camera moves among the units of
    /// one ally.
    /// </summary>
    bool IsWatched(StatusShipButton ally) => ally.Player == LastSelectGameId?.GetShortPlayerId();

    IEnumerable<uint> PawnsOf(StatusShipButton ally) => _PawnService.GetPlayerPawns(ally.Player);

    void ToggleInterface()
    {
        if (_UIPanelService.CurrentState is ObserverHideUIState)
            _UIPanelService.SwitchToState<ObserverUIState>(needSaveHistory: true);
        else
            _UIPanelService.SwitchToState<ObserverHideUIState>(needSaveHistory: true);
    }
}
