namespace Zeph.Lifecycle.Collisions;

/// <summary>Picks out of the collisions those that this client must judge as ramming, and those that end a wreck.</summary>
public sealed class CollisionParsingSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<CollisionEventData>())
        {
            var collision = World.Get<CollisionEventData>(entity);
            var (a, b) = (collision.EntityA, collision.EntityB);
            if (CanRam(a) || CanRam(b))
                Later.Create(new RammingEvent { EntityA = a, EntityB = b });

            CheckDeadCollision(a, b, collision.PhysicsCategoryEntityA, collision.PhysicsCategoryEntityB);
            CheckDeadCollision(b, a, collision.PhysicsCategoryEntityB, collision.PhysicsCategoryEntityA);
        }
    }

    bool CanRam(Entity pawn) => World.Has<LocalTag>(pawn)
        ? World.Has<RammingTag>(pawn) && World.TryGet(pawn, out HealthData health) && health.RawHealth > 0
        : World.Has<KamikazeTag>(pawn);

    /// <summary>
    /// Reports a wreck that falls into the sea. A contact with another body has switched off its collisions by now, so it is not reported.
    /// </summary>
    void CheckDeadCollision(Entity pawn, Entity other, uint category, uint otherCategory)
    {
        if (!World.Has<DeadTag>(pawn) || !World.IsEnabled<CollisionTag>(pawn))
            return;

        Later.Create(new DeadCollisionEvent
        {
            DeadEntity = pawn,
            CollisionEntity = other,
            DeadPhysicsCategory = category,
            CollisionPhysicsCategory = otherCategory,
        });
    }
}
