using Vantor.Bodies;

namespace Zeph.Air.Helicopters;

/// <summary>Lets a ship's helicopters go one at a time; those that wait hang where they were made.</summary>
public sealed class HelicopterTakeOffSystem : EntitySystem
{
    static readonly Query _Carriers = Query.All<HelicopterTakeOffQueueElement>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var carrier in World.Each(_Carriers))
        {
            var queue = World.Buffer<HelicopterTakeOffQueueElement>(carrier);
            for (int index = queue.Count - 1; index >= 0; index--)
            {
                if (!Hold(queue[index].Entity))
                    queue.RemoveAt(index);
            }

            if (!queue.IsEmpty && TakeOff(queue[0].Entity))
                queue.RemoveAt(0);
        }
    }

    /// <returns>False for a helicopter that was lost while it waited.</returns>
    bool Hold(Entity helicopter)
    {
        if (!World.IsLiving(helicopter) || !World.Has<BlockSpawnData>(helicopter))
            return false;

        ref var wait = ref World.Get<BlockSpawnData>(helicopter);
        if (!wait.SetOnStart)
            World.Get<BodyData>(helicopter).GravityFactor = 0;
        wait.SetOnStart = true;
        return true;
    }

    /// <returns>Whether it left long enough ago for the next to follow.</returns>
    bool TakeOff(Entity helicopter)
    {
        ref var wait = ref World.Get<BlockSpawnData>(helicopter);
        if (wait.CurrentTime == 0)
        {
            World.Get<BodyData>(helicopter).GravityFactor = 1;
            Later.Disable<BlockSpawnData>(helicopter);
            Later.Enable<CollisionEnableDelayData>(helicopter);
        }

        wait.CurrentTime += DeltaTime;
        return wait.CurrentTime > wait.TimeToStart;
    }
}
