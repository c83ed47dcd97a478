/*
 * Copies the world rotation of each child entity onto the model transform at the same index, on
 * every view update.
 */
using Zeph.Core;

namespace Zeph.Presentation;

/// <summary>Turns parts of a model like the entity's children, pair by pair.</summary>
[UnusedByGame]
public sealed class RefreshChildTransformsView : ViewPart
{
    public List<Transform> ChildViews { get; set; } = [];

    public override void UpdateView(World world, Entity entity)
    {
        if (!world.TryGetBuffer<ChildEntityViewElement>(entity, out var children))
            return;

        // With three children and two transforms, only indexes 0 and 1 are visited.
        for (int index = 0; index < Math.Min(children.Count, ChildViews.Count); index++)
            if (world.TryGet(children[index].Entity, out WorldMatrix child))
                ChildViews[index].Rotation = child.Rotation;
    }
}
