using Quill.Protocol;
using Quill.Signals;
using Zeph.Net.Movement;
using Zeph.Signals;

namespace Zeph.Lifecycle.Death;

/// <summary>Marks killed pawns as dead, sets how long their wrecks stay, and announces their deaths.</summary>
public sealed class DeathSystem : EntitySystem
{
    const float SinkingSeconds = 180, FallingSeconds = 7;

    /// <summary>After this time a ship is out of sight, so a player who joins the battle later does not see her sink again.</summary>
    const float SecondsToGoUnder = 30;

    static readonly Query _Pawns = Query.All<TeamData, HealthData, GameEntityId, KilledTag>().None<ProjectileTag>();
    static readonly Query _Projectiles = Query.All<TeamData, GameEntityId, TransformData, KilledTag, ProjectileTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Pawns))
        {
            World.Add<NeedDeathInitialize>(pawn);
            World.Add(pawn, new LifeTimeData { LifeTime = LifeTimeOf(pawn) });
            World.Remove<NetworkController>(pawn);
            foreach (var part in World.Buffer<LinkedElement>(pawn))
                World.Remove<NetworkController>(part.Entity);
            Die(pawn);
        }

        foreach (var projectile in World.Each(_Projectiles))
        {
            World.Add(projectile, new ProjectileDestroyTransformData { Position = World.Get<TransformData>(projectile).Position });
            World.Add<RemoveTag>(projectile);
            Die(projectile);
        }
    }

    /// <summary>A vehicle that the room removes unharmed leaves no wreck.</summary>
    float LifeTimeOf(Entity pawn)
    {
        if (World.Has<ShipTag>(pawn))
            return HasGoneUnder(pawn) ? 0 : SinkingSeconds;
        return World.Get<HealthData>(pawn).HealthApproved <= 0 || World.Has<KamikazeTag>(pawn) ? FallingSeconds : 0;
    }

    /// <summary>The player's own ship sinks again each time they return to the battle, since that is what the camera has to show.</summary>
    bool HasGoneUnder(Entity ship)
    {
        if (World.TryGetSingleton(out LocalPlayerData player) && World.Get<GameEntityId>(ship).Id.GetShortPlayerId() == player.ShortPlayerId)
            return false;
        var lastBlow = World.Get<LastNetworkDamageTimestampData>(ship);
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        return lastBlow.LastDamageTimestamp != LastNetworkDamageTimestampData.Never
            && !lastBlow.Covers(unchecked(now - SecondsToGoUnder.SecondsToTicks()));
    }

    void Die(Entity entity)
    {
        World.Add<DeadTag>(entity);
        World.Remove<FocusData>(entity);
        World.Remove<FocusingData>(entity);
        World.Remove<DetectionData>(entity);

        uint id = World.Get<GameEntityId>(entity).Id;
        _SignalBus.FireSignal(new DeadSignal(entity, id.GetShortPlayerId(), World.Get<TeamData>(entity).TeamID, id));
    }
}
