using System.Diagnostics.CodeAnalysis;
using Quill.Referee.Pawns;
using Quill.Referee.Players;

namespace Quill.Referee.Damage;

/// <summary>The health of every pawn and of the projectiles that can be shot down. Amounts are taken as the clients report them.</summary>
public sealed class HealthService : IService, ISnapshotDataProvider<List<DamageableSnapshot>>
{
    public const int ReservedSnapshotsCount = 150;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ILogger _Logger = null!;
    [Dependency] readonly HealthConfig _HealthConfig = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly DamageTallyService _DamageTally = null!;

    readonly OrderedDictionary<uint, DamageableState> _Damageables = [];
    readonly PaddedRows<DamageableSnapshot> _Rows =
        new(ReservedSnapshotsCount, new() { GameEntityID = GameEntityIdExtension.NULL_GAME_ID });

    public List<DamageableSnapshot> SnapshotData => _Rows.Pad(_Damageables.Values.Select(state => new DamageableSnapshot
    {
        GameEntityID = state.GameEntityID,
        HealthAmount = state.HealthAmount,
        MaxHealthAmount = state.MaxHealth,
        KillerGameId = state.KillerGameId,
        LastChangeTimestamp = state.LastChangeTimestamp,
    }));

    public void Initialize() => _HealthConfig.HealthInfos.ForEach(RegisterDamageable);

    public void RegisterDamageable(BaseHealthInfo healthInfo) =>
        _Damageables.TryAdd(healthInfo.GameId, new DamageableState(healthInfo.GameId, healthInfo.MaxHealth));

    public void UnRegisterDamageable(uint gameId)
    {
        if (_PawnService.IsPawn(gameId))
            _Logger.LogError($"Try unregister Pawn {gameId}");
        else
            _Damageables.Remove(gameId);
    }

    public bool IsRegisterDamageable(uint gameId) => _Damageables.ContainsKey(gameId);

    public bool IsAlive(uint gameId) => TryGetDamagableState(gameId, out var state) && state.IsAlive;

    public bool TryGetDamagableState(uint gameId, [NotNullWhen(true)] out DamageableState? state) =>
        _Damageables.TryGetValue(gameId, out state);

    public float GetBaseMaxHealth(uint targetGameId) => TryGetDamagableState(targetGameId, out var state) ? state.BaseMaxHealth : 0;

    /// <summary>Only enemies can hurt each other, except by ramming.</summary>
    /// <returns>The health that the victim has lost.</returns>
    public float DealDamage(uint dealerGameId, uint victimGameId, float damageAmount, int damageTimestamp, bool isRamming)
    {
        bool mayHurt = isRamming || _TeamService.AreEnemies(dealerGameId.GetShortPlayerId(), victimGameId.GetShortPlayerId());
        if (!mayHurt || !TryGetDamagableState(victimGameId, out var victim))
            return 0;

        // Negative damage would be an unlimited repair, and health that is not a finite number could never reach 0.
        float before = victim.HealthAmount, health = before - damageAmount;
        if (damageAmount < 0 || !float.IsFinite(health))
            return 0;

        victim.NoteChange(damageTimestamp);
        if (!victim.IsAlive)
            return 0;

        float taken = Math.Min(damageAmount, before);
        _DamageTally.Add(dealerGameId, victimGameId, taken);
        victim.HealthAmount = health;
        if (!victim.IsAlive)
            Kill(victim, dealerGameId);
        return taken;
    }

    /// <summary>Heals an entity that is alive, up to its maximum.</summary>
    public void RestoreHealth(uint gameId, float healAmount, int healTimestamp)
    {
        if (!float.IsFinite(healAmount) || healAmount < 0 || !TryGetDamagableState(gameId, out var state) || !state.IsAlive)
            return;

        state.HealthAmount = Math.Min(state.HealthAmount + healAmount, state.MaxHealth);
        state.NoteChange(healTimestamp);
    }

    /// <summary>Restores full health, even to a dead entity.</summary>
    public void RestoreHealth(uint gameId)
    {
        if (!TryGetDamagableState(gameId, out var state))
        {
            _Logger.LogError($"dont have target for restore health with game id {gameId}");
            return;
        }

        state.HealthAmount = state.MaxHealth;
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    /// <summary>A higher maximum adds to the health of a living entity; a lower one removes only the excess.</summary>
    public void SetMaxHealth(uint targetGameId, float newMaxHealth)
    {
        if (!float.IsFinite(newMaxHealth) || !TryGetDamagableState(targetGameId, out var state))
            return;

        float rise = newMaxHealth - state.MaxHealth;
        state.MaxHealth = newMaxHealth;
        if (state.IsAlive)
        {
            state.HealthAmount = rise > 0 ? state.HealthAmount + rise : Math.Min(state.HealthAmount, newMaxHealth);
            if (!state.IsAlive)
                Kill(state, targetGameId);
        }

        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    /// <summary>Kills an entity whatever its health, and announces the death even if it is already dead.</summary>
    public void ForceKill(uint victimGameId)
    {
        if (!TryGetDamagableState(victimGameId, out var victim))
            return;

        victim.LastChangeTimestamp = Clock.Current.TickCount;
        Kill(victim, victimGameId);
    }

    void Kill(DamageableState victim, uint killerGameId)
    {
        victim.HealthAmount = 0;
        _SignalBus.FireSignal(new GameEntityDeathSignal(victim.GameEntityID));
        victim.KillerGameId = killerGameId;
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }
}
