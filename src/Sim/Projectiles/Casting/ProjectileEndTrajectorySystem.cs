using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Casting;

/// <summary>A rocket that follows no living target bursts as it passes its point.</summary>
public sealed class ProjectileEndTrajectorySystem : EntitySystem
{
    /// <summary>Metres: how near the rocket must pass, and how little of the way must still lie ahead.</summary>
    const float PassingDistance = 5, WayAhead = 0.5f;

    static readonly Query _Rockets = FlightExtensions.Flying.And<RocketProjectileTag, ProjectileTrajectoryTargetData>();

    protected override void OnUpdate()
    {
        foreach (var rocket in World.Each(_Rockets))
        {
            var target = World.Get<ProjectileTrajectoryTargetData>(rocket);
            if (target.HasTarget)
                continue;

            // The step in which the rocket has already struck something is left to that hit.
            var steps = World.StepsOf(rocket);
            int count = World.Has<ProjectileEndData>(rocket) ? steps.Count - 1 : steps.Count;
            for (int step = 0; step < count; step++)
            {
                if (!Passes(steps.StartOf(step), target.Position))
                    continue;

                World.EndFlight(rocket, step, new Impact(steps.ReachOf(step), PhysicsCategoryConfig.Projectile));
                break;
            }
        }
    }

    static bool Passes(in SimulationStepData start, Vector3 point)
    {
        var way = point - start.Position;
        return way.Length() < PassingDistance && Vector3.Dot(start.Velocity.Normalized(), way) < WayAhead;
    }
}
