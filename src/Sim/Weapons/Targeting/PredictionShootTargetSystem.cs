/*
 * Each update copies the group's target to its leading weapons and aims them at LeadPoint,
 * measured from the group's position. Weapons without projectile speed, or whose group has no
 * TargetData, are skipped and keep their old aim.
 */
namespace Zeph.Weapons.Targeting;

/// <summary>Weapons that lead automatically aim at where the middle of their target will be after a straight flight to it.</summary>
public sealed class PredictionShootTargetSystem : EntitySystem
{
    static readonly Query _Leading = Query.All<PredictionShootTag, FiredProjectileData, OwnerData, TargetData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_Leading))
        {
            var group = World.OwnerOf(weapon);
            float speed = World.ProjectileSpeedOf(weapon);
            if (speed <= 0 || !World.TryGet(group, out TargetData chosen))
                continue;

            ref var aim = ref World.Get<TargetData>(weapon);
            aim.Target = chosen.Target;
            // A target without a matrix is still taken over, but the aim position stays as it was.
            if (World.Has<WorldMatrix>(aim.Target))
                aim.TargetPosition = LeadPoint(aim.Target, World.PositionOf(group), speed);
        }
    }

    Vector3 LeadPoint(Entity target, Vector3 origin, float speed)
    {
        World.TryGet(target, out AimRailData rail);
        World.TryGet(target, out VelocityData motion);
        var middle = World.Get<WorldMatrix>(target).TransformPoint(rail.LocalMidPoint);
        // Flight time is that to the present middle, without iterating: at 300 m and 100 m/s, a
        // target moving at 10 m/s is led by 30 m. The caller guarantees a speed above 0.
        return middle + motion.Velocity * (Vector3.Distance(origin, middle) / speed);
    }
}
