namespace Zeph.Lifecycle.Hits;

/// <summary>Ends the visible projectile for whose arrival a hit has been waiting.</summary>
public sealed class RemoveScheduledProjectileSystem : EntitySystem
{
    static readonly Query _Hits = ReadyHits.All.And<ProjectilePairData>();

    protected override void OnUpdate()
    {
        foreach (var hit in World.Each(_Hits))
            Later.Add<RemoveTag>(World.Get<ProjectilePairData>(hit).RealProjectile);
    }
}
