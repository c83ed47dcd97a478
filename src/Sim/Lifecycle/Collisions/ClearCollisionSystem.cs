namespace Zeph.Lifecycle.Collisions;

/// <summary>Removes the collision events that have been read. Further steps of the same frame still see them.</summary>
public sealed class ClearCollisionSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var collision in World.Each<CollisionEventData>())
            Later.Add<RemoveTag>(collision);
    }
}
