/*
 * Turns each CollisionEventData into signals, looking at it once from either side. The events are
 * only read here and stay for other systems, until ClearCollisionSystem marks them.
 */
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Lifecycle.Collisions;

/// <summary>Tells the views when an aircraft strikes sea or land, and when a living ship runs aground.</summary>
public sealed class PawnCollisionSystem : EntitySystem
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<CollisionEventData>())
        {
            var collision = World.Get<CollisionEventData>(entity);
            // Each body is paired with the category of the other one, since what counts is what it
            // touched.
            Announce(collision.EntityA, collision.PhysicsCategoryEntityB);
            Announce(collision.EntityB, collision.PhysicsCategoryEntityA);
        }
    }

    void Announce(Entity pawn, uint touched)
    {
        // The pattern "is … or …" binds tighter than &&, so the aircraft test covers both
        // categories.
        if (World.IsAircraft(pawn) && touched is PhysicsCategoryConfig.Ocean or PhysicsCategoryConfig.Ground)
            _SignalBus.FireSignal(new CollisionDeadPawnSignal(pawn, touched));
        if (World.Has<ShipTag>(pawn) && !World.Has<DeadTag>(pawn) && touched == PhysicsCategoryConfig.Ground)
            _SignalBus.FireSignal(new CollisionShipRammingSignal(pawn));
    }
}
