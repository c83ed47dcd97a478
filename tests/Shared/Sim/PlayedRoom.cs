using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Quill.Services;
using Quill.Signals;
using Vantor.Entities;
using VantorDI;
using Zeph.Core;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Lifecycle.Spawning;
using Zeph.Net.Pawns;
using Zeph.Presentation;
using Zeph.Projectiles;
using Zeph.Signals;

namespace Zeph.Tests.Lifecycle;

/// <summary>
/// Stands in for the room and the weapons in a bare world: it spawns ships, hands over control, deals hits and approves all damage at once.
/// </summary>
public sealed class PlayedRoom : ILoadableService, IUnloadableService
{
    public const byte PlayerTeam = 0, EnemyTeam = 1;
    const byte Player = 0;

    [Dependency] readonly World _World = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly WeaponHitEffectInfoService _WeaponHitEffectInfoService = null!;

    /// <summary>By short player id, wrecks included: their weapons keep their ids to the end.</summary>
    readonly Entity[] _Ships = new Entity[GameEntityIdExtension.MaxPlayers];
    uint _HitCount;

    /// <summary>The game id of the player's ship, whichever ship that is at the moment.</summary>
    public static uint PlayerShipId => DefaultLoadout.ShipId(Player);

    /// <summary>The null entity until it has been spawned, and from its death on.</summary>
    public Entity PlayerShip => _World.MainPawnOf(Player);

    /// <summary>Guns count from 1, so no weapon of the ship has this id.</summary>
    static uint HitWeaponId => PlayerShipId;

    public void Load()
    {
        _World.Systems.Add(new ApprovalSystem(_HealthService));
        _World.SetSingleton(new LocalPlayerData { ShortPlayerId = Player, Team = PlayerTeam });

        var sound = new SoundHitEffectData("hit_steel");
        _WeaponHitEffectInfoService.RegisterWeapon(HitWeaponId, new WeaponHitEffectState
        {
            EnemyHitEffect = new WeaponHitEffectData("Explosion", IgnoreRotation: true),
            SoundEnemyHitEffect = sound,
            SoundUnderwaterEnemyHitEffect = sound,
        });
        _SignalBus.Subscribe<SpawnSignal>(OnSpawn, this);
    }

    public void Unload() => _SignalBus.UnSubscribeFromAll(this);

    /// <summary>
    /// Requests the player's ship. It appears under their control in the next frame; the old one, or its wreck, is removed.
    /// </summary>
    public void SpawnPlayer(ShipItem ship, Vector3 position, Quaternion rotation)
    {
        Remove(_Ships[Player]);
        _World.Destroy(RequestOf(Player));
        Request(ship, Player, PlayerTeam, position, rotation);
    }

    /// <summary>Requests a ship that nobody steers; tests can write its <see cref="MoveData"/>.</summary>
    /// <returns>Its game id, or null when there are 15 others already, wrecks included.</returns>
    public uint? SpawnOther(ShipItem ship, Vector3 position, Quaternion rotation, byte team = EnemyTeam)
    {
        for (byte owner = Player + 1; owner < GameEntityIdExtension.MaxPlayers; owner++)
            if (!_World.Has<MainPawnTag>(_Ships[owner]) && RequestOf(owner).IsNull)
                return Request(ship, owner, team, position, rotation);
        return null;
    }

    /// <summary>Removes a ship or wreck without a death. Its id is free again at once.</summary>
    public void Remove(Entity ship) => _World.Destroy(ship);

    /// <summary>Gives helm and camera to a living pawn.</summary>
    public void TakeControl(Entity pawn)
    {
        uint id = _World.Get<GameEntityId>(pawn).Id;
        _World.TryGet(_World.First<LocalPlayerControlTag>(), out GameEntityId previous);
        HandOver<ControlTag>(pawn);
        HandOver<LocalPlayerControlTag>(pawn);
        HandOver<CameraTargetTag>(pawn);
        _SignalBus.FireSignal(new ControlChangedSignal(id, previous.Id, pawn));
        _SignalBus.FireSignal(new LocalPlayerControlChangedSignal(id, pawn));
        _SignalBus.FireSignal(new ChangeCameraTargetFinishSignal(id, pawn));
    }

    /// <summary>Hits a pawn, even the player's own, as a shell would. A ship that dies floods from the place of the hit.</summary>
    public void Hit(Entity target, float damage, Vector3 position)
    {
        if (!_World.TryGet(target, out GameEntityId id))
            return;

        var hit = _World.Create(new HitData
        {
            Target = target,
            Source = PlayerShip,
            HitPosition = position,
            HitNormal = Vectors.Up,
            HitPhysicsCategory = PhysicsCategoryConfig.Ship,
            HitTimestamp = _World.Singleton<ServerTime>().ServerTimestamp,
        });
        _World.Add(hit, new HitGameIdsData { ProjectileId = HitWeaponId + ++_HitCount });
        _World.Add<LocalTag>(hit);
        _World.AddBuffer<HitDamageData>(hit).Add(new HitDamageData { DamageAmount = damage, Target = target, TargetId = id.Id });
    }

    uint Request(ShipItem ship, byte owner, byte team, Vector3 position, Quaternion rotation)
    {
        var request = DefaultLoadout.Of(ship, owner);
        request.SpawnPosition = position;
        request.SpawnRotation = rotation;
        request.TeamId = team;
        request.IsLocalPlayer = owner == Player;
        _World.Create(request);

        float health = ship.Stats.Health;
        var report = new DamageableSnapshot { GameEntityID = request.GameId, HealthAmount = health, MaxHealthAmount = health };
        _HealthService.ReceiveSnapshotDataUpdate([report], timestamp: 0);
        return request.GameId;
    }

    Entity RequestOf(byte owner) =>
        _World.Each<SpawnIntention>().ToList().Find(request => _World.Get<SpawnIntention>(request).ShortPlayerId == owner);

    void OnSpawn(SpawnSignal spawn)
    {
        if (_World.Has<MainPawnTag>(spawn.Entity))
            _Ships[spawn.ShortPlayerId] = spawn.Entity;
        if (spawn.GameId == PlayerShipId)
            TakeControl(spawn.Entity);
    }

    void HandOver<T>(Entity pawn) where T : struct, IComponent
    {
        foreach (var other in _World.Each<T>())
            _World.Remove<T>(other);
        _World.Add<T>(pawn);
    }

    sealed class ApprovalSystem(HealthService healthService) : EntitySystem
    {
        protected override void OnUpdate()
        {
            foreach (var pawn in World.Each<GameEntityId, HealthData, HealthChanges>())
            {
                var changes = World.Buffer<HealthChanges>(pawn);
                if (changes.IsEmpty)
                    continue;

                // Nothing arrives late here, so the report sets no time before which further damage would be dropped.
                changes.Clear();
                var health = World.Get<HealthData>(pawn);
                var report = new DamageableSnapshot
                {
                    GameEntityID = World.Get<GameEntityId>(pawn).Id,
                    HealthAmount = health.RawHealth,
                    MaxHealthAmount = health.MaxHealth,
                    KillerGameId = World.TryGet(pawn, out FatalDamageData fatal) ? fatal.DamageSourceId.GetPawnId() : null,
                };
                healthService.ReceiveSnapshotDataUpdate([report], World.Singleton<ServerTime>().ServerTimestamp);
            }
        }
    }
}
