using Quill.Referee.Damage;
using Quill.Referee.Players;

namespace Quill.Referee.Shooting;

/// <summary>Applies each reported hit at its own time, and adds projectiles that can be shot down to the health table.</summary>
public sealed class ProjectileService : IService
{
    /// <summary>A projectile stays in the table for this long after its end, so that every client learns how it ended.</summary>
    const int CleanUpDelayMs = 5000;

    // No honest client comes near these two limits; they keep others from filling the room.
    const int MaxTrackedPerPlayer = 256;
    const int MaxWaitingHitsPerPlayer = 1024;

    [Dependency] readonly IScheduledActionsProvider _ScheduledActionsProvider = null!;
    [Dependency] readonly ILogger _Logger = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly WeaponConfigs _WeaponConfigs = null!;
    [Dependency] readonly AbilityConfigs _AbilityConfigs = null!;
    [Dependency] readonly IMessageBroadcaster _MessageBroadcaster = null!;
    [Dependency] readonly IPlayersConnectionService _PlayersConnectionService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    readonly Dictionary<uint, TrackedProjectile> _Tracked = [];
    readonly Dictionary<uint, ShootData> _Mines = [];
    readonly ExpiringProjectileSet _ProjectileScheduledHits = new();
    readonly int[] _TrackedCounts = new int[GameEntityIdExtension.MaxPlayers];
    readonly int[] _WaitingHitCounts = new int[GameEntityIdExtension.MaxPlayers];
    Dictionary<uint, BaseWeaponInfo> _WeaponInfos = [];

    public void Initialize()
    {
        _WeaponInfos = _WeaponConfigs.Weapons.DistinctBy(weapon => weapon.GameId).ToDictionary(weapon => weapon.GameId);
        _SignalBus.Subscribe<GameEntityDeathSignal>(OnDeath, this);
        _SignalBus.Subscribe<ConnectPlayerSignal>(signal => SendMines(signal.PlayerId), this);
        _SignalBus.Subscribe<PlayerRevivedSignal>(OnRevived, this);
        _SignalBus.Subscribe<BotOwnerChangedSignal>(signal => _ProjectileScheduledHits.RemoveOfPlayer(signal.ShortPlayerId), this);
    }

    /// <summary>
    /// Whether the battle contains the weapon or ability that the id names. A ricochet counts as a shot of the same weapon.
    /// </summary>
    public bool HasSource(uint projectileId)
    {
        uint source = projectileId.GetWeaponId();
        return _WeaponInfos.ContainsKey(source) || _AbilityConfigs.Abilities.Exists(ability => ability.GameId == source);
    }

    /// <summary>Records an accepted shot, if its projectile has health or is a mine.</summary>
    public void ScheduleShoot(ShootData shootData)
    {
        uint id = shootData.ProjectileId;
        if (!_WeaponInfos.TryGetValue(id.GetWeaponId(), out var weapon))
            _Logger.LogError($"not register weapon with id {id.GetWeaponId()}");
        else if (_Tracked.ContainsKey(id))
            _Logger.LogError($"projectile with id {id} already register");
        else if (weapon.ProjectileMaxHealth > 0 && _TrackedCounts[id.GetShortPlayerId()] < MaxTrackedPerPlayer)
            Track(id, weapon);
        if (weapon is { RangeDependentProjectileLifetime: false } && LifetimeMs(weapon) > ExpiringProjectileSet.LifetimeMs)
            RememberMine(shootData);
    }

    /// <summary>Only the first reported hit of a projectile does damage.</summary>
    public void ScheduleHit(HitMessageData hitMessageData)
    {
        uint id = hitMessageData.ProjectileId;
        if (_ProjectileScheduledHits.Contains(id)
            || _WaitingHitCounts[id.GetShortPlayerId()] == MaxWaitingHitsPerPlayer
            || Maths.TicksBetween(Clock.Current.TickCount, hitMessageData.HitTimestamp) > ExpiringProjectileSet.LifetimeMs)
            return;

        _ProjectileScheduledHits.Add(id);
        _WaitingHitCounts[id.GetShortPlayerId()]++;
        _ScheduledActionsProvider.ScheduleTimestampAction(() => ApplyHit(hitMessageData), hitMessageData.HitTimestamp, predictive: true);
    }

    /// <summary>When a pawn spawns, its projectile numbers start again. Hits that are already scheduled still count.</summary>
    public void ClearPawnProjectiles(uint pawnId) => _ProjectileScheduledHits.RemoveOfPawn(pawnId);

    /// <summary>Removes a projectile from the health table, after a delay.</summary>
    public void RemoveProjectile(uint gameId)
    {
        if (_Tracked.GetValueOrDefault(gameId) is { Ended: false } projectile)
            End(gameId, projectile);
    }

    /// <summary>A mine that a ship has woken soon bursts. That is reported only if it hurts somebody.</summary>
    public void ForgetMine(uint id) => _Mines.Remove(id);

    static double LifetimeMs(BaseWeaponInfo weapon) => Math.Truncate(weapon.ProjectileLifeTime) * 1000;

    void RememberMine(ShootData mine)
    {
        ForgetSpentMines();
        byte player = mine.ProjectileId.GetShortPlayerId();
        if (_Mines.Keys.Count(id => id.GetShortPlayerId() == player) < MaxTrackedPerPlayer)
            _Mines[mine.ProjectileId] = mine;
    }

    void ForgetSpentMines()
    {
        foreach (var (id, mine) in _Mines)
        {
            if (Maths.TicksBetween(mine.ShootTimestamp, Clock.Current.TickCount) > LifetimeMs(_WeaponInfos[id.GetWeaponId()]))
                _Mines.Remove(id);
        }
    }

    /// <summary>A player who was away has not heard of every mine that was laid or has burst, not even of those of their own ship.</summary>
    void SendMines(string playerId)
    {
        ForgetSpentMines();
        var mines = new ShootMessageResponse { Mines = [.. _Mines.Values] };
        _MessageBroadcaster.BroadcastMessage(mines, [_PlayersConnectionService.PlayerActorNr(playerId)], reliable: true, channelId: 1);
    }

    void Track(uint id, BaseWeaponInfo weapon)
    {
        var projectile = new TrackedProjectile();
        _Tracked.Add(id, projectile);
        _TrackedCounts[id.GetShortPlayerId()]++;
        _HealthService.RegisterDamageable(new BaseHealthInfo { GameId = id, MaxHealth = weapon.ProjectileMaxHealth });

        // A projectile without a lifetime stays until it hits or is shot.
        double lifetimeMs = LifetimeMs(weapon);
        if (lifetimeMs < int.MaxValue)
            projectile.LifeTimer =
                _ScheduledActionsProvider.ScheduleDelayedAction(() => RemoveProjectile(id), (int)lifetimeMs, predictive: true);
    }

    void End(uint id, TrackedProjectile projectile)
    {
        if (projectile.LifeTimer is { } timer)
            _ScheduledActionsProvider.CancelScheduledAction(timer);
        projectile.LifeTimer = null;
        projectile.Ended = true;
        _ScheduledActionsProvider.ScheduleDelayedAction(() => Forget(id), CleanUpDelayMs, predictive: true);
    }

    void Forget(uint id)
    {
        _Tracked.Remove(id);
        _TrackedCounts[id.GetShortPlayerId()]--;
        _HealthService.UnRegisterDamageable(id);
    }

    void ApplyHit(HitMessageData hit)
    {
        uint id = hit.ProjectileId;
        _WaitingHitCounts[id.GetShortPlayerId()]--;
        bool shotDown = _HealthService.IsRegisterDamageable(id) && !_HealthService.IsAlive(id);
        if (shotDown)
            return;

        RemoveProjectile(id);
        _Mines.Remove(id);
        foreach (var damage in hit.HitDamages)
            _HealthService.DealDamage(id.GetPawnId(), damage.VictimId, damage.DamageAmount, hit.HitTimestamp, isRamming: false);
    }

    /// <summary>A restarted game may give new shots the numbers of recent ones.</summary>
    void OnRevived(PlayerRevivedSignal signal)
    {
        _ProjectileScheduledHits.RemoveOfPlayer(_PlayerIdsService.GetShortPlayerId(signal.PlayerId));
        SendMines(signal.PlayerId);
    }

    void OnDeath(GameEntityDeathSignal death)
    {
        _ProjectileScheduledHits.Remove(death.GameId);
        _Mines.Remove(death.GameId);
        RemoveProjectile(death.GameId);
    }

    sealed class TrackedProjectile
    {
        public IScheduledAction? LifeTimer { get; set; }
        public bool Ended { get; set; }
    }
}
