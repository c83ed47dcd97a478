namespace Zeph.Projectiles.Flight;

/// <summary>Moves each projectile to its last step that counts, and turns the end of a flight into its one hit.</summary>
public sealed class ApplyAndClearSimulationStepsSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var projectile in World.Each<SimulationStepOutput>())
        {
            var steps = World.StepsOf(projectile);
            if (steps.Count > 0)
                Apply(projectile, steps.OutcomeOf(steps.Count - 1));
            World.Buffer<SimulationStepInput>(projectile).Clear();
            World.Buffer<SimulationStepOutput>(projectile).Clear();
            steps.StopAt(0);
        }

        foreach (var projectile in World.Each<ProjectileEndData>())
        {
            Later.CreateHitEntity(World.Get<ProjectileEndData>(projectile).Hit);
            Later.Add<RemoveTag>(projectile);
        }
    }

    void Apply(Entity projectile, in SimulationStepData step)
    {
        if (!float.IsFinite((step.Position + step.Velocity).LengthSquared() + step.Rotation.LengthSquared()))
        {
            World.Remove<ProjectileEndData>(projectile);
            World.Discard(projectile, "its flight has left all bounds");
            return;
        }

        ref var pose = ref World.Get<TransformData>(projectile);
        pose.Position = step.Position;
        pose.Rotation = step.Rotation;
        World.Get<VelocityData>(projectile).Velocity = step.Velocity;
        World.Get<ExistenceTime>(projectile).ExistenceTimeTicks = step.ExistenceTimeTicks;
        World.Get<CurrentTimestampData>(projectile).Timestamp = World.Get<TargetTimestampData>(projectile).Timestamp;
        World.Get<OceanInteractionData>(projectile) = new OceanInteractionData
        {
            UnderWater = step.UnderWater,
            WaterEntrancePoint = step.WaterEntrancePoint,
            WaterEntranceNormal = step.WaterEntranceNormal,
        };
        World.Enable<ProjectileLaunchedTag>(projectile, step.MovementDeltaTicks > 0);
    }
}
