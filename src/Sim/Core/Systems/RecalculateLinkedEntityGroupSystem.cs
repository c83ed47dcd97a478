namespace Zeph.Core.Systems;

/// <summary>Makes an entity's linked group its whole transform tree, so that a pawn takes along what was attached to it later.</summary>
public sealed class RecalculateLinkedEntityGroupSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var root in World.Each<RecalculateLinkedEntityGroupTag, LinkedElement>())
        {
            var group = World.Buffer<LinkedElement>(root);
            group.Clear();
            GatherChildEntities(root, group);
            World.Remove<RecalculateLinkedEntityGroupTag>(root);
        }
    }

    void GatherChildEntities(Entity entity, Buffer<LinkedElement> group)
    {
        group.Add(new LinkedElement(entity));
        if (!World.TryGetBuffer<ChildElement>(entity, out var children))
            return;

        foreach (var child in children)
            GatherChildEntities(child.Entity, group);
    }
}
