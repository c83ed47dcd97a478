namespace Zeph.Projectiles.Flight;

/// <summary>Flies a projectile straight to a hit that is already decided, so that it arrives at the hit's time.</summary>
public sealed class ProjectileMoveToTargetSimulationSystem : EntitySystem
{
    /// <summary>Metres from the hit within which the remaining path gives no direction.</summary>
    const float Arrived = 0.1f;

    protected override void OnUpdate()
    {
        foreach (var projectile in World.Each<ProjectileTarget, SimulationResultData>())
        {
            if (World.TryGet(World.Get<ProjectileTarget>(projectile).HitEntity, out HitData hit))
                Fly(projectile, hit);
            else
                World.Remove<ProjectileTarget>(projectile);
        }
    }

    void Fly(Entity projectile, in HitData hit)
    {
        int remaining = Maths.TicksBetween(World.Get<CurrentTimestampData>(projectile).Timestamp, hit.HitTimestamp);
        foreach (ref var step in World.StepsOf(projectile).Fly())
        {
            float share = remaining < 1 ? 1 : Maths.Clamp01(step.DeltaTicks / (float)remaining);
            var way = hit.HitPosition - step.Position;
            var direction = (way.Length() > Arrived ? way : step.Velocity).Normalized();
            step.Position += direction * (share * way.Length());
            step.Rotation = Rotations.Look(direction);
            step.MovementDeltaTicks = step.DeltaTicks;
            step.ExistenceTimeTicks = Maths.TicksBetween(hit.ShootTimestamp, hit.HitTimestamp);
            remaining -= step.DeltaTicks;
        }
    }
}
