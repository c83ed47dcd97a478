namespace Zeph.Air.TakeOff;

/// <summary>Runs the airplanes of each runway down it in a close stream, evenly gathering speed, and lets them fly at its end.</summary>
public sealed class AirplaneTakeOffSystem : EntitySystem
{
    /// <summary>The share of the runway over which an airplane is held on its line; nearer the end the direction is unsure.</summary>
    const float GuidedShare = 0.9f;

    /// <summary>The engine reaches most of its power early in the run.</summary>
    const float SpoolUpExponent = 0.25f;

    static readonly Query _Runways = Query.All<RunwayData, TakeOffQueueElement>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var runway in World.Each(_Runways))
        {
            var queue = World.Buffer<TakeOffQueueElement>(runway);
            queue.RemoveAll(World, static (world, waiting) => !world.CanTakeOff(waiting.Entity));

            // An airplane that moves up into a place freed in this pass waits for the next pass.
            for (int index = 0; index < queue.Count; index++)
            {
                if (index > 0 && !World.HasMadeRoom(queue[index - 1].Entity))
                    continue;

                var airplane = queue[index].Entity;
                bool runs = queue[index].HasSpawnedByShip;
                if (runs && !AdvanceOnRunway(airplane, World.Get<RunwayData>(runway)))
                    continue;

                // It stays weightless: another client's airplane would keep the speed of one step of falling, since nothing brakes it.
                var body = World.Body(airplane);
                body.Velocity.Linear = runs ? World.Get<TakeOffData>(airplane).Speed * body.Transform.Forward : Vector3.Zero;
                queue.RemoveAt(index);
                Later.EndTakeOff(airplane);
            }
        }
    }

    /// <returns>Whether the airplane has reached the end.</returns>
    bool AdvanceOnRunway(Entity airplane, in RunwayData runway)
    {
        // Recomputed, since the carrier moves between the steps of one frame.
        var start = World.ComputeMatrix(runway.Start).Pose;
        var finish = World.ComputeMatrix(runway.Finish).Position;
        var body = World.Body(airplane);
        ref var pose = ref body.Transform;
        ref var run = ref World.Get<TakeOffData>(airplane);
        ref var flight = ref World.Get<AirplaneMovementData>(airplane);
        if (!run.SetOnStart)
        {
            run.SetOnStart = true;
            pose.Position = start.Position;
            pose.Rotation = start.Rotation;
            body.Data.GravityFactor = 0;
            float meanSpeed = flight.MaxForce / flight.AirDensity / 2;
            run.TimeToStart = MathF.Max(Vector3.Distance(start.Position, finish) / meanSpeed, DeltaTime);
        }

        float timeShare = run.CurrentTime / run.TimeToStart;
        var before = pose.Position;
        run.Progress = timeShare * timeShare;
        run.CurrentTime += DeltaTime;
        flight.CurrentForce = flight.MinForce + (flight.MaxForce - flight.MinForce) * MathF.Pow(timeShare, SpoolUpExponent);
        pose.Position = start.Position + (finish - start.Position) * run.Progress;
        run.Speed = Vector3.Distance(before, pose.Position) / DeltaTime;
        if (run.Progress < GuidedShare)
        {
            float offLine = Vectors.SignedAngle(pose.Forward.WithY(0), (finish - pose.Position).WithY(0), Vectors.Up);
            pose.Rotation *= Rotations.AngleAxis(offLine, Vectors.Up);
        }

        return run.Progress >= 1;
    }
}
