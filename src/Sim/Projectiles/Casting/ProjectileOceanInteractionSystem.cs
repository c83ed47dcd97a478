using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Casting;

/// <summary>Notes where a shell or rocket enters the waves, and ends one that dives too deep, unless the cast finds a hull first.</summary>
public sealed class ProjectileOceanInteractionSystem : EntitySystem
{
    /// <summary>Metres of depth from which the slope of a wave no longer matters for the point of entry.</summary>
    const float DeepPlunge = 2;

    static readonly Query _Stoppable = FlightExtensions.Flying.And<ProjectileWaterCollisionTag>();

    SeaSurface _Sea;

    protected override void OnUpdate()
    {
        _Sea = new SeaSurface(World);
        foreach (var projectile in World.Each(_Stoppable))
        {
            var steps = World.StepsOf(projectile);
            for (int step = 0; step < steps.Count; step++)
                if (steps.ReachOf(step) is { Y: <= SeaSurface.HighestCrest } end)
                    CheckDepth(projectile, steps, step, end);
        }
    }

    void CheckDepth(Entity projectile, FlightSteps steps, int step, Vector3 end)
    {
        float depth = _Sea.HeightAt(end) - end.Y;
        if (depth <= 0)
            return;

        ref readonly var start = ref steps.StartOf(step);
        ref var outcome = ref steps.OutcomeOf(step);
        var direction = start.Velocity.Normalized();
        float length = Vector3.Distance(start.Position, end);
        outcome.UnderWater = true;
        outcome.WaterEntrancePoint = start.UnderWater ? start.WaterEntrancePoint : Entrance(end, direction, depth, length);
        outcome.WaterEntranceNormal = start.UnderWater ? start.WaterEntranceNormal : -direction;

        float allowed = World.Get<MaxWaterDiveData>(projectile).Value;
        if (depth <= allowed)
            return;

        // The cast of this step then reaches as far as the projectile may dive.
        float toDivePoint = Vector3.Dot(outcome.WaterEntrancePoint - start.Position, direction) + allowed / MathF.Abs(direction.Y);
        steps.TicksOf(step) = (int)(steps.TicksOf(step) * Maths.Clamp01(toDivePoint / length));
        World.EndFlight(projectile, step, new Impact(outcome.WaterEntrancePoint, PhysicsCategoryConfig.Ocean, outcome.WaterEntranceNormal));
    }

    /// <summary>Goes back along the path by the depth, as corrected by the surface halfway; never back beyond the step.</summary>
    Vector3 Entrance(Vector3 end, Vector3 direction, float depth, float stepLength)
    {
        float submerged = Maths.AtMost(depth / MathF.Abs(direction.Y), stepLength);
        var halfway = end - direction * (submerged / 2);
        float halfwayDepth = MathF.Abs(_Sea.HeightAt(halfway) - halfway.Y);
        float share = halfwayDepth > DeepPlunge && depth > DeepPlunge ? 1 : 0.5f + 0.25f * halfwayDepth / depth;
        return end - direction * (submerged * Maths.AtMost(share, 1));
    }
}
