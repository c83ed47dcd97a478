using Zeph.Lifecycle.Launching;

namespace Zeph.Lifecycle.Death;

/// <summary>Vehicles that still wait to start on a ship that has just died go down with it.</summary>
public sealed class CarrierDeathInitializeSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var runway in World.Each<TakeOffQueueElement, ParentData>())
        {
            if (!World.Has<NeedDeathInitialize>(World.Get<ParentData>(runway).Entity))
                continue;

            foreach (var waiting in World.Buffer<TakeOffQueueElement>(runway))
                World.HandleShipLoss(Later, waiting.Entity, waiting.HasSpawnedByShip);
            World.Buffer<TakeOffQueueElement>(runway).Clear();
        }

        foreach (var ship in World.Each<VerticalTakeOffQueueElement, NeedDeathInitialize>())
        {
            foreach (var waiting in World.Buffer<VerticalTakeOffQueueElement>(ship))
            {
                // An airplane that has ended its climb stays in the queue for its boost, but is flying.
                if (World.IsEnabled<TakeOffData>(waiting.Entity))
                    World.HandleShipLoss(Later, waiting.Entity, waiting.HasSpawnedByShip);
            }
        }

        foreach (var ship in World.Each<HelicopterTakeOffQueueElement, NeedDeathInitialize>())
        {
            foreach (var waiting in World.Buffer<HelicopterTakeOffQueueElement>(ship))
            {
                if (World.IsEnabled<BlockSpawnData>(waiting.Entity))
                    World.HandleShipLoss(Later, waiting.Entity, waiting.HasSpawnedByShip);
            }
        }

        foreach (var ship in World.Each<LandingQueueElement, NeedDeathInitialize>())
        {
            foreach (var waiting in World.Buffer<LandingQueueElement>(ship))
                World.HandleShipLoss(Later, waiting.Entity, waiting.HasSpawnedByShip);
        }
    }
}
