/*
 * Carries pose, velocity, age and water state between a projectile's components and a
 * SimulationStepData. AddSimulationStepSystem reads them into the input of a frame's first step,
 * and ApplyAndClearSimulationStepsSystem writes the last counting outcome back. Read and Write
 * must cover the same fields, or a value would be lost between frames.
 */
namespace Zeph.Projectiles.Flight;

/// <summary>What projectiles carry from the last step of a frame to the first of the next.</summary>
readonly struct FlightState(World world)
{
    readonly Column<TransformData> _Poses = world.Column<TransformData>();
    readonly Column<VelocityData> _Velocities = world.Column<VelocityData>();
    readonly Column<ExistenceTime> _Ages = world.Column<ExistenceTime>();
    readonly Column<OceanInteractionData> _Waters = world.Column<OceanInteractionData>();

    /// <summary>
    /// Leaves DeltaTicks and MovementDeltaTicks alone, because the caller has already planned them
    /// in the same step.
    /// </summary>
    public void Read(Entity projectile, ref SimulationStepData step)
    {
        ref readonly var pose = ref _Poses[projectile];
        ref readonly var water = ref _Waters[projectile];
        step.Position = pose.Position;
        step.Rotation = pose.Rotation;
        step.Velocity = _Velocities[projectile].Velocity;
        step.ExistenceTimeTicks = _Ages[projectile].ExistenceTimeTicks;
        step.UnderWater = water.UnderWater;
        step.WaterEntrancePoint = water.WaterEntrancePoint;
        step.WaterEntranceNormal = water.WaterEntranceNormal;
    }

    /// <summary>
    /// The step's two durations are not stored, as they describe that step only.
    /// </summary>
    public void Write(Entity projectile, in SimulationStepData step)
    {
        ref var pose = ref _Poses[projectile];
        ref var water = ref _Waters[projectile];
        pose.Position = step.Position;
        pose.Rotation = step.Rotation;
        _Velocities[projectile].Velocity = step.Velocity;
        _Ages[projectile].ExistenceTimeTicks = step.ExistenceTimeTicks;
        water.UnderWater = step.UnderWater;
        water.WaterEntrancePoint = step.WaterEntrancePoint;
        water.WaterEntranceNormal = step.WaterEntranceNormal;
    }
}
