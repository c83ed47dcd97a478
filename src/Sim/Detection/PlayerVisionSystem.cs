using Quill.Protocol;

namespace Zeph.Detection;

/// <summary>Pools, for each player, their own projectiles and those that their units have just seen. Team mates get none.</summary>
public sealed class PlayerVisionSystem : EntitySystem
{
    static readonly Query _Observers = Query.All<GameEntityId, SelfVisibleTarget>().None<ProjectileTag>();
    static readonly Query _Projectiles = Query.All<ProjectileTag, DetectableTag, DetectionData, GameEntityId>();

    /// <summary>By short player id.</summary>
    readonly Buffer<PlayerVisionTarget>?[] _Visions = new Buffer<PlayerVisionTarget>?[GameEntityIdExtension.MaxPlayers];
    readonly HashSet<(Entity Projectile, byte Player)> _Sighted = [];

    protected override void OnUpdate()
    {
        Array.Clear(_Visions);
        _Sighted.Clear();
        foreach (var player in World.Each<IdData, PlayerVisionTarget>())
        {
            var vision = World.Buffer<PlayerVisionTarget>(player);
            vision.Clear();
            byte id = World.Get<IdData>(player).ShortPlayerId;
            if (id < _Visions.Length)
                _Visions[id] = vision;
        }

        foreach (var observer in World.Each(_Observers))
        {
            byte player = OwnerOf(observer);
            foreach (var seen in World.Buffer<SelfVisibleTarget>(observer))
            {
                if (World.Has<ProjectileTag>(seen.Entity) && World.Has<DetectionData>(seen.Entity) && _Sighted.Add((seen.Entity, player)))
                    _Visions[player]?.Add(new PlayerVisionTarget { Value = seen.Entity });
            }
        }

        foreach (var projectile in World.Each(_Projectiles))
            _Visions[OwnerOf(projectile)]?.Add(new PlayerVisionTarget { Value = projectile });
    }

    byte OwnerOf(Entity entity) => World.Get<GameEntityId>(entity).Id.GetShortPlayerId();
}
