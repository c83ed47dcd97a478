namespace Zeph.Projectiles.Flight;

/// <summary>Sets the time that each projectile must reach in this frame; a new one also makes up for its lag.</summary>
public sealed class SetTargetProjectileTimestampSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        int frameTicks = World.Singleton<ServerTime>().DeltaTick;
        foreach (var projectile in World.Each<CurrentTimestampData, TargetTimestampData, CompensateProjectileLagData>())
        {
            int ticks = unchecked(World.Column<CompensateProjectileLagData>()[projectile].CompensateTickValue + frameTicks);
            World.Column<TargetTimestampData>()[projectile].Timestamp = unchecked(World.Column<CurrentTimestampData>()[projectile].Timestamp + ticks);
        }
    }
}

/// <summary>The lag of a shot is made up once.</summary>
public sealed class ClearLagCompensationProjectileSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var projectile in World.Each<CompensateProjectileLagData>())
            World.Column<CompensateProjectileLagData>()[projectile].CompensateTickValue = 0;
    }
}
