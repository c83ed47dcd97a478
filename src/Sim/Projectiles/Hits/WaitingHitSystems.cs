namespace Zeph.Projectiles.Hits;

/// <summary>Drops the hits on a unit that has just gone.</summary>
public sealed class CheckHitSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<HitData>())
        {
            ref readonly var hit = ref World.Get<HitData>(entity);
            if (hit.Target.IsNull || !PhysicsCategoryConfig.IsHitableTarget(hit.HitPhysicsCategory))
                continue;

            if (!World.Exists(hit.Target) || World.IsRemains(hit.Target) || World.Has<RemoveTag>(hit.Target))
                World.Destroy(entity);
        }
    }
}

/// <summary>Releases the hits whose time has come.</summary>
public sealed class HitSchedulerSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var hit in World.Each<ScheduledHitData>())
            if (Maths.TicksBetween(World.Get<ScheduledHitData>(hit).HitTimestamp, now) >= 0)
                Later.Remove<ScheduledHitData>(hit);
    }
}

/// <summary>A hit that waits for its time moves and turns with the ship that it struck.</summary>
public sealed class UpdateRelativeVirtualHitSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var hit in World.Each<RelativeProjectileData, HitData>())
        {
            var glued = World.Get<RelativeProjectileData>(hit);
            if (World.TryGet(glued.BaseEntity, out TransformData pose))
                World.Get<HitData>(hit).HitPosition = pose.Position + (pose.Rotation * glued.StartRotation.Inverse()).Rotate(glued.Offset);
            else
                Later.Add<RemoveTag>(hit);
        }
    }
}
