namespace Zeph.Projectiles.Flight;

/// <summary>Cuts the time that a projectile has to fly in this frame into steps; its launch delay uses up the first of them.</summary>
public sealed class AddSimulationStepSystem : EntitySystem
{
    /// <summary>A clock that jumps further than this is not followed: the rest of the jump is lost to the flight.</summary>
    public const int MostTicksAFrame = 10_000;

    /// <summary>After a long pause the steps grow longer instead of more.</summary>
    const int MostSteps = 250;

    static readonly Query _Simulated = Query.All<SimulationStepInput, ProjectileTimings>().None<DebugTag, OnlyViewTag, RemoveTag>();

    protected override void OnUpdate()
    {
        foreach (var projectile in World.Each(_Simulated))
        {
            int from = World.Get<CurrentTimestampData>(projectile).Timestamp;
            int remaining = Math.Min(Maths.TicksBetween(from, World.Get<TargetTimestampData>(projectile).Timestamp), MostTicksAFrame);
            int longest = Math.Max(World.Get<ProjectileTimings>(projectile).MaxDeltaTime.SecondsToTicks(), remaining / MostSteps + 1);

            ref int delay = ref World.Get<ProjectileDelayMovementData>(projectile).DelayTicks;
            var inputs = World.Buffer<SimulationStepInput>(projectile);
            var step = new SimulationStepInput { Data = StateOf(projectile) };
            for (; remaining > 0; remaining -= longest)
            {
                step.Data.DeltaTicks = Math.Min(remaining, longest);
                step.Data.MovementDeltaTicks = Math.Max(step.Data.DeltaTicks - delay, 0);
                delay = Math.Max(delay - step.Data.DeltaTicks, 0);
                inputs.Add(step);
            }
            World.Get<SimulationResultData>(projectile).ResultStepIndex = inputs.Count - 1;
        }
    }

    SimulationStepData StateOf(Entity projectile)
    {
        ref readonly var pose = ref World.Get<TransformData>(projectile);
        ref readonly var water = ref World.Get<OceanInteractionData>(projectile);
        return new SimulationStepData
        {
            Position = pose.Position,
            Rotation = pose.Rotation,
            Velocity = World.Get<VelocityData>(projectile).Velocity,
            ExistenceTimeTicks = World.Get<ExistenceTime>(projectile).ExistenceTimeTicks,
            UnderWater = water.UnderWater,
            WaterEntrancePoint = water.WaterEntrancePoint,
            WaterEntranceNormal = water.WaterEntranceNormal,
        };
    }
}
