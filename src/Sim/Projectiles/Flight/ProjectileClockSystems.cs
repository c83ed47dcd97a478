namespace Zeph.Projectiles.Flight;

/// <summary>Sets the time that each projectile must reach in this frame; a new one also makes up for its lag.</summary>
public sealed class SetTargetProjectileTimestampSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        int frameTicks = World.Singleton<ServerTime>().DeltaTick;
        var reached = World.Column<CurrentTimestampData>();
        var wanted = World.Column<TargetTimestampData>();
        var lags = World.Column<CompensateProjectileLagData>();
        foreach (var projectile in World.Each<CurrentTimestampData, TargetTimestampData, CompensateProjectileLagData>())
            wanted[projectile].Timestamp = unchecked(reached[projectile].Timestamp + lags[projectile].CompensateTickValue + frameTicks);
    }
}

/// <summary>Clears the lag of a shot, which is made up for only once.</summary>
public sealed class ClearLagCompensationProjectileSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        var lags = World.Column<CompensateProjectileLagData>();
        foreach (var projectile in World.Each<CompensateProjectileLagData>())
            lags[projectile].CompensateTickValue = 0;
    }
}
