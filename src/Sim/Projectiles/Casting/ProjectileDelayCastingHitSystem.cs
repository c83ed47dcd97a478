using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Casting;

/// <summary>Counts down the fuse of a mine that has been woken, and bursts it wherever it then is.</summary>
public sealed class ProjectileDelayCastingHitSystem : EntitySystem
{
    static readonly Query _Counting = FlightExtensions.Flying.And<DelayCastingHitTag, DelayCastingHitData>();

    protected override void OnUpdate()
    {
        foreach (var mine in World.Each(_Counting))
        {
            ref var fuse = ref World.Get<DelayCastingHitData>(mine);
            var steps = World.StepsOf(mine);
            for (int step = 0; step < steps.Count; step++)
            {
                fuse.DelayTime -= steps.TicksOf(step).TicksToSeconds();
                if (fuse.DelayTime <= 0)
                    World.EndFlight(mine, step, new Impact(steps.StartOf(step).Position, PhysicsCategoryConfig.Ocean));
            }
        }
    }
}
