namespace Vantor.Entities;

/// <summary>Placing entities, and their world matrices between two updates of the <see cref="TransformSystem"/>.</summary>
public static class EntityTransforms
{
    /// <summary>No hierarchy is this deep; a longer chain of parents is a loop.</summary>
    const int MaxDepth = 64;

    /// <summary>Gives the entity a local transform and updates its world matrix, and those of its linked group, at once.</summary>
    public static void Place(this World world, Entity entity, TransformData transform)
    {
        world.Add(entity, transform);
        world.Add<WorldMatrix>(entity);
        world.RefreshMatrices(entity);
    }

    /// <summary>Creates an instance at a place, with correct world matrices.</summary>
    public static Entity Instantiate(this World world, Entity prototype, Vector3 position, Quaternion rotation)
    {
        var entity = world.Instantiate(prototype);
        var scale = world.TryGet(entity, out TransformData transform) ? transform.Scale : 1;
        world.Place(entity, new TransformData(position, rotation, scale));
        return entity;
    }

    /// <summary>Makes an entity the child of another, at a place relative to it; the linked groups stay as they are.</summary>
    public static void Attach(this World world, Entity child, Entity parent, TransformData local)
    {
        world.Add(child, new ParentData(parent));
        world.Place(child, local);
    }

    /// <summary>The world matrix from the local transforms as they are now.</summary>
    public static WorldMatrix ComputeMatrix(this World world, Entity entity)
    {
        var matrix = world.LocalMatrix(entity);
        for (var depth = 0; world.TryGet(entity, out ParentData parent) && depth < MaxDepth; depth++)
        {
            entity = parent.Entity;
            matrix *= world.LocalMatrix(entity);
        }

        return new WorldMatrix(matrix);
    }

    /// <summary>Brings the world matrices of an entity and its linked group up to date.</summary>
    public static void RefreshMatrices(this World world, Entity entity)
    {
        Refresh(world, entity);
        if (!world.TryGetBuffer<LinkedElement>(entity, out var group))
            return;

        foreach (var member in group)
            Refresh(world, member.Entity);
    }

    internal static Matrix4x4 LocalMatrix(this World world, Entity entity)
    {
        var matrix = world.Has<TransformData>(entity) ? world.Get<TransformData>(entity).ToMatrix() : Matrix4x4.Identity;
        return world.TryGet(entity, out StretchData stretch) ? Matrix4x4.CreateScale(stretch.Scale) * matrix : matrix;
    }

    static void Refresh(World world, Entity entity)
    {
        if (world.Has<TransformData>(entity))
            world.Add(entity, world.ComputeMatrix(entity));
    }
}
