namespace Zeph.Projectiles.Flight;

/// <summary>Drops the remains of destroyed projectiles whose end position no view has fetched.</summary>
public sealed class CleanUpVirtualProjectileSystem : EntitySystem
{
    static readonly Query _Remains = Query.All<ProjectileDestroyTransformData>().None<TransformData>();

    protected override void OnUpdate()
    {
        foreach (var projectile in World.Each(_Remains))
            World.Remove<ProjectileDestroyTransformData>(projectile);
    }
}
