using Vantor.Bodies;

namespace Zeph.Lifecycle.Collisions;

/// <summary>Makes an event of every contact that counts, and gives those who touched a short pause.</summary>
public sealed class DetectCollisionSystem : EntitySystem
{
    /// <summary>Seconds.</summary>
    const float CollisionTimeout = 0.1f;

    protected override void OnUpdate()
    {
        foreach (var contact in World.Bodies.Contacts)
        {
            if (!Counts(contact))
                continue;

            Later.Create(new CollisionEventData
            {
                EntityA = contact.A,
                EntityB = contact.B,
                PhysicsCategoryEntityA = contact.CategoryA,
                PhysicsCategoryEntityB = contact.CategoryB,
            });
            DisableCollisionTag(contact.A);
            DisableCollisionTag(contact.B);
        }
    }

    /// <summary>At least one of the two must react to contacts, and neither may ignore the other.</summary>
    bool Counts(in Contact contact) =>
        (World.IsEnabled<CollisionTag>(contact.A) || World.IsEnabled<CollisionTag>(contact.B))
        && !Ignores(contact.A, contact.B) && !Ignores(contact.B, contact.A);

    bool Ignores(Entity pawn, Entity other)
    {
        if (World.TryGetBuffer<IgnoreCollisionData>(pawn, out var ignored))
            foreach (var entry in ignored)
                if (entry.Entity == other)
                    return true;
        return false;
    }

    void DisableCollisionTag(Entity pawn)
    {
        if (!World.Has<CollisionTag>(pawn))
            return;

        Later.Disable<CollisionTag>(pawn);
        Later.Set(pawn, new CollisionEnableDelayData { TimeToEnable = CollisionTimeout });
        Later.Enable<CollisionEnableDelayData>(pawn);
    }
}
