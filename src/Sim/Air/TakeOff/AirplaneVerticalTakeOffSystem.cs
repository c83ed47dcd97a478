using Vantor.Bodies;

namespace Zeph.Air.TakeOff;

/// <summary>Lifts airplanes straight off their ship, one after the other, and gives each a fading boost while it picks up speed.</summary>
public sealed class AirplaneVerticalTakeOffSystem : EntitySystem
{
    /// <summary>The boost begins at this multiple of the climb's lift, because it works against the drag of flight.</summary>
    const float BoostFactor = 10;

    static readonly Query _Ships = Query.All<VerticalTakeOffQueueElement>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
        {
            var queue = World.Buffer<VerticalTakeOffQueueElement>(ship);
            queue.RemoveAll(World, static (world, waiting) => !world.CanTakeOff(waiting.Entity));

            for (int index = 0; index < queue.Count; index++)
            {
                bool hasRoom = index == 0 || World.HasMadeRoom(queue[index - 1].Entity);
                if (Advance(queue[index], hasRoom))
                    queue.RemoveAt(index);
            }
        }
    }

    /// <returns>Whether the airplane is done with the queue.</returns>
    bool Advance(in VerticalTakeOffQueueElement waiting, bool hasRoom)
    {
        // After its climb another client's airplane is moved by the network, and nothing would brake a boost.
        var airplane = waiting.Entity;
        bool climbs = waiting.HasSpawnedByShip && World.IsEnabled<TakeOffData>(airplane);
        if (!climbs && !World.Has<LocalTag>(airplane))
        {
            Later.EndTakeOff(airplane);
            return true;
        }

        var body = World.Body(airplane);
        ref var start = ref World.Get<VerticalStartData>(airplane);
        ref var takeOff = ref World.Get<TakeOffData>(airplane);
        if (!takeOff.SetOnStart)
        {
            Hold(airplane, body, ref start);
            takeOff.SetOnStart = hasRoom;
            body.Data.GravityFactor = hasRoom ? 1 : 0;
        }

        // An airplane that has left the deck goes on even if the one ahead falls back: without its lift it would drop.
        if (!takeOff.SetOnStart)
            return false;

        float height = body.Transform.Position.Y;
        takeOff.Progress = (height - start.StartPosition.Y) / (start.TargetAltitude - start.StartPosition.Y);
        if (World.IsEnabled<TakeOffData>(airplane))
        {
            body.Velocity.Linear.Y += DeltaTime * start.LiftForce;
            if (height >= start.TargetAltitude)
                EndClimb(airplane);
            return false;
        }

        takeOff.CurrentTime += DeltaTime;
        body.Velocity.Linear.Y += DeltaTime * (1 - takeOff.CurrentTime / takeOff.TimeToStart) * start.LiftForce * BoostFactor;
        return takeOff.CurrentTime >= takeOff.TimeToStart;
    }

    void Hold(Entity airplane, Body body, ref VerticalStartData start)
    {
        if (!start.Initialized)
        {
            start.Initialized = true;
            start.StartPosition = body.Transform.Position;
            body.Velocity.Angular = Vector3.Zero;
            World.Disable<BodyCollider>(airplane);
        }

        body.Transform.Position = start.StartPosition;
        body.Transform.Rotation = Rotations.Look(body.Transform.Forward);
    }

    void EndClimb(Entity airplane)
    {
        World.Get<AirplaneMovementData>(airplane).CurrentForce = 0;
        World.Enable<BodyCollider>(airplane);
        Later.EndTakeOff(airplane);
    }
}
