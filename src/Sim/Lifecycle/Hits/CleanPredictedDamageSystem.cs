using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Hits;

/// <summary>A projectile that has hit anything, or whose life ends in this frame, no longer threatens the player.</summary>
public sealed class CleanPredictedDamageSystem : EntitySystem
{
    [Dependency] readonly PredictedDamageToLocalSystem? _PredictedDamageToLocalSystem;

    protected override void OnUpdate()
    {
        foreach (var hit in World.Each(ReadyHits.OfProjectiles))
            _PredictedDamageToLocalSystem?.UnregisterDamage(World.Get<HitGameIdsData>(hit).ProjectileId);
        foreach (var rocket in World.Each<RocketProjectileTag, LifeTimeData>())
            if (World.Get<LifeTimeData>(rocket).LifeTime <= DeltaTime)
                _PredictedDamageToLocalSystem?.UnregisterDamage(World.Get<GameEntityId>(rocket).Id);
    }
}
