using VantorDI;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Hits;

/// <summary>A projectile that has hit, whatever it was, threatens the player no more.</summary>
public sealed class CleanPredictedDamageSystem : EntitySystem
{
    [Dependency] readonly PredictedDamageToLocalSystem? _PredictedDamage;

    protected override void OnUpdate()
    {
        foreach (var hit in World.Each(ReadyHits.OfProjectiles))
            _PredictedDamage?.UnregisterDamage(World.Get<HitGameIdsData>(hit).ProjectileId);
    }
}
