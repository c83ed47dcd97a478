using Quill.Referee.Damage;
using Quill.Referee.Pawns;
using Quill.Referee.Players;
using Quill.Referee.Spawning;

namespace Quill.Referee.Flow;

/// <summary>Keeps for each participant whether its ship is lost and whether it still has anything to play with.</summary>
public sealed class PlayerGameStatesService : IService, ISnapshotDataProvider<List<PlayerGameStateSnapshot>>
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;

    readonly Dictionary<byte, PlayerGameState> _PlayerStates = [];

    public List<PlayerGameStateSnapshot> SnapshotData =>
    [
        .. from entry in _PlayerStates
           select new PlayerGameStateSnapshot { ShortPlayerId = entry.Key, Lose = entry.Value.Lose, CanPlay = entry.Value.CanPlay },
    ];

    public void Initialize()
    {
        foreach (var player in _PlayerConfigs.Players)
            _PlayerStates.Add(_PlayerIdsService.GetShortPlayerId(player.Id), new PlayerGameState());

        _SignalBus.Subscribe<GameEntityDeathSignal>(OnDeath, this);
        _SignalBus.Subscribe<RespawnPlayerSignal>(OnRespawnPlayer, this);
        _SignalBus.Subscribe<GameEndRuleSignal>(_ => OnGameEnd(), this);
    }

    public bool HaveAlivePawn(byte shortPlayerId) =>
        _PawnService.GetPlayerPawns(shortPlayerId).Any(pawn => _HealthService.IsAlive(pawn) && _PawnSpawnService.IsSpawned(pawn));

    void OnDeath(GameEntityDeathSignal death)
    {
        if (!_PawnService.AllPawns.TryGetValue(death.GameId, out byte owner))
            return;

        var state = _PlayerStates[owner];
        state.Lose |= _PawnService.IsShip(death.GameId);
        if (HaveAlivePawn(owner))
            return;

        state.CanPlay = false;
        _SignalBus.FireSignal(new PlayerLoseSignal(owner));
    }

    void OnRespawnPlayer(RespawnPlayerSignal signal)
    {
        _PlayerStates[signal.PlayerId] = new PlayerGameState();
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    /// <summary>Everybody still afloat at this point has survived, even if projectiles in the air sink them later.</summary>
    void OnGameEnd()
    {
        _SignalBus.UnSubscribe<GameEntityDeathSignal>(this);
        foreach (var state in _PlayerStates.Values)
            state.CanPlay = false;
    }

    sealed class PlayerGameState
    {
        public bool Lose { get; set; }
        public bool CanPlay { get; set; } = true;
    }
}
