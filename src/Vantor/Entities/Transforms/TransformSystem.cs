using Vantor.Bodies;

namespace Vantor.Entities;

/// <summary>Makes the lists of children from the parent links and the world matrices from the local transforms.</summary>
public sealed class TransformSystem : EntitySystem
{
    static readonly Query _Roots = Query.Everything.Any<TransformData, ChildElement>().None<ParentData>();

    protected override void OnUpdate()
    {
        foreach (var parent in World.Each<ChildElement>())
            World.Buffer<ChildElement>(parent).Clear();

        foreach (var child in World.Each<ParentData>())
        {
            var parent = World.Get<ParentData>(child).Entity;
            if (World.Exists(parent) && !World.IsRemains(parent))
                World.AddBuffer<ChildElement>(parent).Add(new ChildElement(child));
            else
                Orphan(child);
        }

        foreach (var root in World.Each(_Roots))
            UpdateMatrices(root, World.Has<BodyVelocity>(root) && World.Has<BodyData>(root) ? Extrapolate(root) : World.LocalMatrix(root));
    }

    /// <summary>Bodies move thirty times a second; extrapolated to the time of the frame, they move smoothly on any display.</summary>
    Matrix4x4 Extrapolate(Entity entity)
    {
        var seconds = World.SinceFixedStep;
        var (linear, angular) = World.Get<BodyVelocity>(entity);
        var matrix = World.LocalMatrix(entity);
        if (seconds < 1e-5f || !(linear + angular).IsFinite())
            return matrix;

        var turn = Rotations.AngleAxis(angular.Length() * seconds * Maths.ToDegrees, angular);
        var center = World.Get<BodyData>(entity).CenterOfMass;
        matrix = new TransformData(center - turn.Rotate(center), turn).ToMatrix() * matrix;
        matrix.Translation += linear * seconds;
        return matrix;
    }

    /// <summary>An entity that outlives its parent stays where it was last seen.</summary>
    void Orphan(Entity child)
    {
        var hadParent = !World.Get<ParentData>(child).Entity.IsNull;
        World.Remove<ParentData>(child);
        if (hadParent && World.Has<TransformData>(child) && World.TryGet(child, out WorldMatrix matrix))
            World.Get<TransformData>(child) = matrix.Pose;
    }

    void UpdateMatrices(Entity entity, in Matrix4x4 matrix)
    {
        if (World.Has<TransformData>(entity))
            World.Add(entity, new WorldMatrix(matrix));
        if (!World.TryGetBuffer<ChildElement>(entity, out var children))
            return;

        foreach (var child in children)
            UpdateMatrices(child.Entity, World.LocalMatrix(child.Entity) * matrix);
    }
}
