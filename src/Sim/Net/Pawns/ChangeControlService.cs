using Quill.Protocol;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Zeph.Signals;

namespace Zeph.Net.Pawns;

/// <summary>
/// Hands a player's control to another of their units. The local player's control changes when the camera has arrived; everybody else's
/// changes in the next frame.
/// </summary>
public sealed class ChangeControlService : ILoadableService, IUnloadableService
{
    static readonly Query _Controllable = Query.All<GameEntityId, Controlable>().None<DeadTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly World _World = null!;

    /// <summary>By short player id: the game id of the unit that the player has last asked for.</summary>
    readonly uint?[] _Wanted = new uint?[GameEntityIdExtension.MaxPlayers];

    /// <summary>By short player id: the game id of the unit that the player took control of last, even if it is lost; 0 at first.</summary>
    readonly uint[] _LastControlled = new uint[GameEntityIdExtension.MaxPlayers];
    bool _LocalCanPlay = true;

    public void Load()
    {
        _SignalBus.Subscribe<ChangeControlIntentionSignal>(OnIntention, this);
        _SignalBus.Subscribe<ChangeCameraTargetFinishSignal>(OnCameraArrived, this);
        _SignalBus.Subscribe<PlayerGameStateUpdateSignal>(OnStanding, this);
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => Unload(), this);
        _VantorEventProvider.OnUpdate += ApplyWanted;
    }

    public void Unload()
    {
        _VantorEventProvider.OnUpdate -= ApplyWanted;
        _SignalBus.UnSubscribeFromAll(this);
    }

    public bool HaveChangeControlIntention(byte shortPlayerId) => _Wanted[shortPlayerId] is not null;

    void OnStanding(PlayerGameStateUpdateSignal standing)
    {
        if (_PlayerIdsService.IsLocal(standing.ShortPlayerId))
            _LocalCanPlay = standing.CanPlay;
    }

    void OnIntention(ChangeControlIntentionSignal wish)
    {
        byte player = wish.GameIdToControl.GetShortPlayerId();
        if (!_PlayerIdsService.IsLocal(player))
            _Wanted[player] = wish.GameIdToControl;
        else
            _SignalBus.FireSignal(new ChangeCameraTargetIntentionSignal(wish.GameIdToControl, wish.Delay, wish.MaxLifetime));
    }

    void ApplyWanted()
    {
        for (int player = 0; player < _Wanted.Length; player++)
        {
            if (_Wanted[player] is not { } gameId)
                continue;
            _Wanted[player] = null;
            var unit = _World.FindAmong(_Controllable, gameId);
            if (!unit.IsNull && !_World.Has<ControlTag>(unit))
                HandOver(unit, gameId);
        }
    }

    /// <summary>
    /// The player takes control only of their own units. The camera also goes to those of others, when the player watches them.
    /// </summary>
    void OnCameraArrived(ChangeCameraTargetFinishSignal arrival)
    {
        uint gameId = arrival.GameIdToControl;
        var unit = arrival.Target;
        bool isOwn = _PlayerIdsService.IsLocal(gameId.GetShortPlayerId());
        if (!isOwn || !_LocalCanPlay || _World.Has<DeadTag>(unit) || !_World.Has<GameEntityId>(unit))
            return;
        HandOver(unit, gameId);
        foreach (var previous in _World.Each<LocalPlayerControlTag>())
            _World.Remove<LocalPlayerControlTag>(previous);
        _World.Add<LocalPlayerControlTag>(unit);
        _SignalBus.FireSignal(new LocalPlayerControlChangedSignal(gameId, unit));
    }

    void HandOver(Entity unit, uint gameId)
    {
        byte player = gameId.GetShortPlayerId();
        Release(player);
        _World.Add<ControlTag>(unit);
        uint previousId = _LastControlled[player];
        _LastControlled[player] = gameId;
        _SignalBus.FireSignal(new ControlChangedSignal(gameId, previousId, unit));
    }

    /// <summary>Releases the trigger and centres the helm. The engine runs on as it was ordered.</summary>
    void LetGo(Entity unit)
    {
        _World.Get<FireData>(unit).Fire = false;
        if (_World.Has<MoveData>(unit))
            _World.Get<MoveData>(unit).Value.X = 0;
    }

    void Release(byte player)
    {
        foreach (var unit in _World.Each<GameEntityId, ControlTag>())
        {
            if (_World.Get<GameEntityId>(unit).Id.GetShortPlayerId() != player)
                continue;
            _World.Remove<ControlTag>(unit);
            LetGo(unit);
            return;
        }
    }
}
