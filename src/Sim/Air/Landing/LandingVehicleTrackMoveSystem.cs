namespace Zeph.Air.Landing;

/// <summary>
/// A landing craft runs from step to step of its track, and at the last one turns to face the way it will fight. One that another client
/// drives is only watched, so that it sets up here as it does there, and goes on if that client leaves.
/// </summary>
public sealed class LandingVehicleTrackMoveSystem : EntitySystem
{
    const float ArrivalRadius = 0.3f, ArrivalDegrees = 5;

    /// <summary>Metres; wider than for own craft, because another client's craft is shown a little behind.</summary>
    const float WatchedArrivalRadius = 1;

    /// <summary>Metres ahead of a moving craft at which its weapons point.</summary>
    const float AimAhead = 50;

    /// <summary>Afloat a craft is so many times as fast as ashore: a fast ship would otherwise overrun her own.</summary>
    const float HasteAfloat = 2.2f;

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
            bool isWatched = World.Has<RemoteTag>(craft) && World.TryGet(craft, out NetworkMovementInput news) && news.ShouldUpdate;
            if (isWatched)
                progress.CurrentStep = StepReached(pose.Position, steps);

            var goal = steps[progress.CurrentStep + 1];
            float turn = movement.RotateLerp * DeltaTime;
            if (!progress.FinishRotation && !isWatched)
            {
                pose.Rotation = Rotations.Slerp(pose.Rotation, Rotations.Look(goal.Position - pose.Position, goal.Normal), turn);
                float speed = goal.Position.Y > 0 ? movement.Speed : HasteAfloat * movement.Speed;
                pose.Position = Vectors.MoveTowards(pose.Position, goal.Position, speed * DeltaTime);
            }

            float radius = isWatched ? WatchedArrivalRadius : ArrivalRadius;
            if (progress.FinishRotation || Vector3.Distance(pose.Position, goal.Position) < radius)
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

    /// <summary>The nearest step, except the last, which always counts as still ahead.</summary>
    static int StepReached(Vector3 place, Buffer<LandingPointTrackStep> steps)
    {
        int nearest = 0;
        for (int index = 1; index < steps.Count - 1; index++)
        {
            if (Vector3.Distance(place, steps[index].Position) < Vector3.Distance(place, steps[nearest].Position))
                nearest = index;
        }

        return nearest;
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
