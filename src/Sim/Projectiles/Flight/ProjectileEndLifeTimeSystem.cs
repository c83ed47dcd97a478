/*
 * Queues a hit at the current position of a mortar shell that is out of LifeTime and lower than
 * BurstsBelow, timed by the shell's age through HitOf.
 */
namespace Zeph.Projectiles.Flight;

/// <summary>A mortar shell whose life ends under water bursts there.</summary>
public sealed class ProjectileEndLifeTimeSystem : EntitySystem
{
    const float BurstsBelow = -1;

    /// <summary>
    /// A shell with ProjectileEndData is left out because that record already yields a hit.
    /// </summary>
    static readonly Query _Shells = Query.All<MortarProjectileTag, LifeTimeData>().None<VirtualTag, ProjectileEndData, RemoveTag>();

    protected override void OnUpdate()
    {
        foreach (var shell in World.Each(_Shells))
        {
            var position = World.Get<TransformData>(shell).Position;
            if (World.Get<LifeTimeData>(shell).LifeTime > 0 || position.Y >= BurstsBelow)
                continue;

            int age = World.Get<ExistenceTime>(shell).ExistenceTimeTicks;
            Later.CreateHitEntity(World.HitOf(shell, new Impact(position, PhysicsCategoryConfig.Ocean), age));
        }
    }
}
