using Quill.Referee.Damage;
using Quill.Referee.Pawns;
using Quill.Referee.Shooting;

namespace Quill.Referee.Spawning;

/// <summary>Keeps which pawns are in the battle. A sunk ship stays spawned; other pawns leave when they die.</summary>
public sealed class PawnSpawnService : IService, ISnapshotDataProvider<List<SpawnPawnSnapshot>>
{
    /// <summary>
    /// How long a lost pawn still counts as able to ram: the report of a collision can arrive several resends after that of the death it
    /// caused.
    /// </summary>
    const int LateReportMs = 10_000;

    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly ILogger _Logger = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly AmmunitionService _AmmunitionService = null!;
    [Dependency] readonly ProjectileService _ProjectileService = null!;

    readonly HashSet<uint> _Spawned = [];
    readonly Dictionary<uint, int> _LostAt = [];

    public List<SpawnPawnSnapshot> SnapshotData =>
        [.. _PawnService.AllPawns.Keys.Select(pawn => new SpawnPawnSnapshot { GameId = pawn, Spawned = IsSpawned(pawn) })];

    public void Initialize() => _SignalBus.Subscribe<GameEntityDeathSignal>(OnDeath, this);

    public bool IsSpawned(uint gameId) => _Spawned.Contains(gameId);

    public void RestoreSpawnState(uint gameId) => _Spawned.Remove(gameId);

    /// <summary>Whether the player has launched aircraft or landing craft, or had some a moment ago.</summary>
    public bool CanRam(byte shortPlayerId) => _PawnService.GetPlayerPawns(shortPlayerId).Any(pawn =>
        _PawnService.GetPawnType(pawn) is not (PawnType.Ship or PawnType.Satellite) && (IsSpawned(pawn) || WasJustLost(pawn)));

    /// <summary>Spawns the pawn with full health and ammunition.</summary>
    public void SpawnPawn(byte authorId, uint pawnGameId)
    {
        if (!_PawnService.AllPawns.TryGetValue(pawnGameId, out byte owner))
        {
            _Logger.LogError($"dont have pawn to spawn {pawnGameId}");
            return;
        }

        if (owner != authorId)
        {
            _Logger.LogError($"Attempt to spawn pawn {pawnGameId}, that dont owned by {authorId}");
            return;
        }

        _HealthService.RestoreHealth(pawnGameId);
        _AmmunitionService.RestorePawnAmmunition(pawnGameId);
        _ProjectileService.ClearPawnProjectiles(pawnGameId);
        _Spawned.Add(pawnGameId);
        _SignalBus.FireSignal(new SpawnPawnSignal(pawnGameId));
    }

    bool WasJustLost(uint pawn) =>
        _LostAt.TryGetValue(pawn, out int time) && Maths.TicksBetween(time, Clock.Current.TickCount) <= LateReportMs;

    void OnDeath(GameEntityDeathSignal death)
    {
        if (!_PawnService.IsPawn(death.GameId) || _PawnService.IsShip(death.GameId))
            return;

        _AmmunitionService.RestorePawnAmmunition(death.GameId);
        if (_Spawned.Remove(death.GameId))
            _LostAt[death.GameId] = Clock.Current.TickCount;
    }
}

sealed class DespawnMessageHandler : BattleMessageHandler<DespawnMessage>
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override bool IsAllowed(DespawnMessage message) =>
        SenderActsFor(message.AuthorId) && SenderCommanded(message.GameId, message.DespawnTimestamp);

    protected override void Handle(DespawnMessage message)
    {
        _SignalBus.FireSignal(new GameEntityDeathSignal(message.GameId));
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }
}
