using Vantor.Bodies;

namespace Zeph.Air.Landing;

/// <summary>Carries a ship's landing craft down its ramp, one close behind the other, and hands each over to its track.</summary>
public sealed class LandingProcessSystem : EntitySystem
{
    /// <summary>The progress of the craft ahead at which the next one starts.</summary>
    const float FollowProgress = 0.99f;

    /// <summary>Up to this progress a craft turns towards its path, by this share of the remaining angle in each frame.</summary>
    const float TurnUntil = 0.95f, TurnShare = 0.1f;

    static readonly Query _Ships = Query.All<LandingStep, LandingQueueElement>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
        {
            var queue = World.Buffer<LandingQueueElement>(ship);
            queue.RemoveAll(World, static (world, waiting) => !world.IsLiving(waiting.Entity) || !world.Has<LandingProcessData>(waiting.Entity));

            for (int index = 0; index < queue.Count; index++)
            {
                bool isItsTurn = index == 0 || World.Get<LandingProcessData>(queue[index - 1].Entity).Progress >= FollowProgress;
                if (isItsTurn && Launch(queue[index], World.Buffer<LandingStep>(ship)))
                    queue.RemoveAt(index);
            }
        }
    }

    /// <returns>Whether the craft has left the ship. One that another client drives leaves at once.</returns>
    bool Launch(LandingQueueElement waiting, Buffer<LandingStep> ramp)
    {
        if (waiting.HasSpawnedByShip && MoveAlongRamp(waiting.Entity, ramp) < 1)
            return false;

        Later.Disable<LandingProcessData>(waiting.Entity);
        Later.Enable<LandingPointTrackData>(waiting.Entity);
        Later.Enable<CollisionEnableDelayData>(waiting.Entity);
        return true;
    }

    /// <returns>The progress that the craft has reached.</returns>
    float MoveAlongRamp(Entity craft, Buffer<LandingStep> ramp)
    {
        ref var launch = ref World.Get<LandingProcessData>(craft);
        launch.Progress = launch.CurrentTime / launch.TimeToStart;
        launch.CurrentTime += DeltaTime;

        int leg = 0;
        while (leg < ramp.Count - 2 && launch.Progress >= ramp[leg + 1].StartProgress)
            leg++;
        var from = World.ComputeMatrix(ramp[leg].StepEntity).Position;
        var to = World.ComputeMatrix(ramp[leg + 1].StepEntity).Position;
        var position = Vector3.Lerp(from, to, Maths.InverseLerp(ramp[leg].StartProgress, ramp[leg + 1].StartProgress, launch.Progress));

        var body = World.Body(craft);
        if (!launch.SetOnStart)
        {
            launch.SetOnStart = true;
            body.Transform = new TransformData(from, Rotations.Look(to - from));
            body.Velocity = new BodyVelocity(Vector3.Zero);
            body.Data.GravityFactor = 0;
        }

        launch.Speed = DeltaTime > 0 ? Vector3.Distance(body.Transform.Position, position) / DeltaTime : 0;
        body.Transform.Position = position;
        if (launch.Progress < TurnUntil)
            body.Transform.Rotation = Rotations.Slerp(body.Transform.Rotation, Rotations.Look(to - from), TurnShare);
        return launch.Progress;
    }
}
