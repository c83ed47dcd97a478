namespace Zeph.Air.Landing;

/// <summary>A landing craft runs from step to step of its track, and at the last one turns to face the way it will fight.</summary>
public sealed class LandingVehicleTrackMoveSystem : EntitySystem
{
    const float ArrivalRadius = 0.3f, ArrivalDegrees = 5;

    /// <summary>Under way its weapons point so many metres ahead.</summary>
    const float AimAhead = 50;

    static readonly Query _UnderWay =
        Query.All<LandingVehicleMovementData, LandingPointTrackData, TransformData, TargetData>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var craft in World.Each(_UnderWay))
        {
            ref var progress = ref World.Get<LandingPointTrackData>(craft);
            if (!World.TryGetBuffer<LandingPointTrackStep>(progress.Track, out var steps))
                continue;

            ref var pose = ref World.Get<TransformData>(craft);
            var movement = World.Get<LandingVehicleMovementData>(craft);
            var goal = steps[progress.CurrentStep + 1];
            float turn = movement.RotateLerp * DeltaTime;
            if (!progress.FinishRotation)
            {
                pose.Rotation = Rotations.Slerp(pose.Rotation, Rotations.Look(goal.Position - pose.Position, goal.Normal), turn);
                pose.Position = Vectors.MoveTowards(pose.Position, goal.Position, movement.Speed * DeltaTime);
            }

            if (Vector3.Distance(pose.Position, goal.Position) < ArrivalRadius)
            {
                progress.FinishRotation = progress.CurrentStep + 2 >= steps.Count;
                if (progress.FinishRotation)
                    TurnIntoPlace(craft, ref pose, goal.Rotation, turn);
                else
                    progress.CurrentStep++;
            }

            World.Get<TargetData>(craft) = new TargetData { TargetPosition = pose.Position + pose.Forward * AimAhead };
        }
    }

    void TurnIntoPlace(Entity craft, ref TransformData pose, Quaternion final, float turn)
    {
        pose.Rotation = Rotations.Slerp(pose.Rotation, final, turn);
        if (Vectors.Angle(pose.Forward, final.Forward()) >= ArrivalDegrees)
            return;

        Later.Disable<LandingPointTrackData>(craft);
        Later.Enable<LandingDeploymentData>(craft);
        Later.Add<LandingBegin>(craft);
    }
}
