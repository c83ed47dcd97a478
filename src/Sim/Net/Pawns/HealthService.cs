using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Services;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Net.Pawns;

/// <summary>Keeps the health that the room last reported for each pawn, and announces kills and revivals.</summary>
public sealed class HealthService : ILoadableService, ISnapshotDataUpdateReceiver<List<DamageableSnapshot>>
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly HealthConfig? _HealthConfig;
    [Dependency] readonly IPawnService? _PawnService;
    [Dependency] readonly PawnSpawnService? _PawnSpawnService;

    readonly Dictionary<uint, float> _NetworkHealth = [], _MaxHealthMap = [];
    readonly Dictionary<uint, uint> _Killers = [];

    /// <summary>The reports that the world has not taken in yet; it empties the list every frame.</summary>
    public Dictionary<uint, (float Health, int LastChangeTimestamp)> NetworkHealthChanges { get; } = [];

    /// <summary>The pawns that are down, and whose kill has been announced.</summary>
    public HashSet<uint> Fallen { get; } = [];

    public int LastHandledSnapshotTimestamp { get; private set; }

    public void Load()
    {
        foreach (var info in _HealthConfig?.HealthInfos ?? [])
            _MaxHealthMap[info.GameId] = info.MaxHealth;
    }

    public bool IsAlive(uint gameId) => GetHealth(gameId) > 0;

    public float GetHealth(uint gameId) => _NetworkHealth.GetValueOrDefault(gameId);

    /// <summary>0 for an unknown pawn.</summary>
    public float GetMaxHealth(uint gameId) => _MaxHealthMap.GetValueOrDefault(gameId);

    /// <summary>Who destroyed the pawn, the last time if it has been revived; 0 while nobody has.</summary>
    public uint GetKiller(uint gameId) => _Killers.GetValueOrDefault(gameId);

    public int GetShipDeaths() => Fallen.Count(id => _PawnService?.IsShip(id) == true);

    public void ReceiveSnapshotDataUpdate(List<DamageableSnapshot> data, int timestamp)
    {
        LastHandledSnapshotTimestamp = timestamp;
        foreach (var entry in data)
        {
            if (entry is not
                {
                    GameEntityID: { } id and not GameEntityIdExtension.NULL_GAME_ID,
                    HealthAmount: { } health,
                    MaxHealthAmount: { } maxHealth,
                })
                continue;

            // The room has not heard of this launch yet, and still reports the unit's last life.
            if (health <= 0 && _PawnSpawnService?.PredictionSpawnMap.ContainsKey(id) == true)
                health = maxHealth;
            bool wasDead = _NetworkHealth.TryGetValue(id, out float before) && before <= 0;
            _NetworkHealth[id] = health;
            _MaxHealthMap[id] = maxHealth;
            NetworkHealthChanges[id] = (health, entry.LastChangeTimestamp ?? LastNetworkDamageTimestampData.Never);

            // The room goes on naming the old killer of a ship that it has revived.
            uint killer = _Killers[id] = entry.KillerGameId ?? 0;
            if (entry.HealthAmount > 0)
                Fallen.Remove(id);
            else if (health <= 0 && killer != 0 && Fallen.Add(id))
                _SignalBus.FireSignal(new KillSignal(id, killer));
            if (wasDead && health > 0 && _PawnService?.IsShip(id) == true)
                _World.Create(new RespawnIntention { ShortPlayerId = id.GetShortPlayerId() });
        }
    }
}
