namespace Zeph.Projectiles.Flight;

/// <summary>Moves each projectile to its last step that counts, and turns the end of a flight into its one hit.</summary>
public sealed class ApplyAndClearSimulationStepsSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var projectile in World.Each<SimulationResultData>())
        {
            var steps = World.StepsOf(projectile);
            if (steps.Count > 0)
                Apply(projectile, steps.OutcomeOf(steps.Count - 1));
            World.Column<SimulationResultData>()[projectile] = default;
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

        ref var pose = ref World.Column<TransformData>()[projectile];
        pose.Position = step.Position;
        pose.Rotation = step.Rotation;
        World.Column<VelocityData>()[projectile].Velocity = step.Velocity;
        World.Column<ExistenceTime>()[projectile].ExistenceTimeTicks = step.ExistenceTimeTicks;
        World.Column<CurrentTimestampData>()[projectile].Timestamp = World.Column<TargetTimestampData>()[projectile].Timestamp;
        World.Column<OceanInteractionData>()[projectile] = new OceanInteractionData
        {
            UnderWater = step.UnderWater,
            WaterEntrancePoint = step.WaterEntrancePoint,
            WaterEntranceNormal = step.WaterEntranceNormal,
        };
        World.Enable<ProjectileLaunchedTag>(projectile, step.MovementDeltaTicks > 0);
    }
}
