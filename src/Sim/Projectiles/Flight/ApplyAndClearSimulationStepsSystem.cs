/*
 * Closes a frame's simulation in two passes. The first clears each SimulationResultData, writes
 * the outcome of the last counting step back through FlightState and moves the clock on; the
 * second turns each ProjectileEndData into a hit entity and a RemoveTag. IsInBounds links the two,
 * since it takes the end data from a projectile it rejects before the second pass looks.
 */
namespace Zeph.Projectiles.Flight;

/// <summary>Moves each projectile to its last step that counts, and turns the end of a flight into its one hit.</summary>
public sealed class ApplyAndClearSimulationStepsSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        var state = new FlightState(World);
        var results = World.Column<SimulationResultData>();
        var reached = World.Column<CurrentTimestampData>();
        var wanted = World.Column<TargetTimestampData>();
        foreach (var projectile in World.Each<SimulationResultData>())
        {
            var steps = World.StepsOf(projectile);
            int count = steps.Count;
            // The count must be read before this reset, because FlightSteps refers to this very
            // component; the span of steps was taken earlier and stays usable.
            results[projectile] = default;
            if (count == 0)
                continue;

            ref readonly var last = ref steps.OutcomeOf(count - 1);
            if (!IsInBounds(projectile, last))
                continue;

            state.Write(projectile, last);
            reached[projectile].Timestamp = wanted[projectile].Timestamp;
            World.Enable<ProjectileLaunchedTag>(projectile, last.MovementDeltaTicks > 0);
        }

        foreach (var projectile in World.Each<ProjectileEndData>())
        {
            Later.CreateHitEntity(World.Get<ProjectileEndData>(projectile).Hit);
            Later.Add<RemoveTag>(projectile);
        }
    }

    /// <summary>Drops a projectile whose flight went wrong, without a hit.</summary>
    bool IsInBounds(Entity projectile, in SimulationStepData step)
    {
        // One infinite or NaN component, or a square too large for a float, makes the whole sum
        // non-finite.
        if (float.IsFinite((step.Position + step.Velocity).LengthSquared() + step.Rotation.LengthSquared()))
            return true;

        World.Remove<ProjectileEndData>(projectile);
        World.Discard(projectile, "its flight has left all bounds");
        return false;
    }
}
