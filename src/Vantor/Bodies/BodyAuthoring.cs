using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>Gives an object's entity a collider; without a <see cref="BodyAuthoring"/> it stands still, as an island does.</summary>
public sealed class ColliderAuthoring : Authoring
{
    public required ColliderShape Shape;
    public required CollisionFilter Filter;
    public CollisionResponse Response;
    public float Friction = 0.2f;
    public float Restitution;

    public override void Bake(Baker baker) =>
        baker.Add(new BodyCollider(Shape, Filter, Response) { Friction = Friction, Restitution = Restitution });
}

/// <summary>Makes an object's entity a rigid body. An object of a scene then follows its entity.</summary>
public sealed class BodyAuthoring : Authoring
{
    public float Mass = 1;

    /// <summary>In kg m² about the body's axes; without a value, that of the mass spread through the object's collider.</summary>
    public Vector3? Inertia;

    /// <summary>Without a value, the middle of the object's collider.</summary>
    public Vector3? CenterOfMass;

    public float LinearDamping, AngularDamping;
    public float GravityFactor = 1;
    public bool IsKinematic;

    public override void Bake(Baker baker)
    {
        var shape = Object.Get<ColliderAuthoring>()?.Shape;
        baker.Unparent();
        baker.Add<BodyVelocity>();
        baker.Add(new BodyData
        {
            Mass = Mass,
            Inertia = Inertia ?? (shape?.UnitInertia ?? Vector3.One) * Mass,
            CenterOfMass = CenterOfMass ?? shape?.Bounds.Center ?? Vector3.Zero,
            LinearDamping = LinearDamping,
            AngularDamping = AngularDamping,
            GravityFactor = GravityFactor,
            IsKinematic = IsKinematic,
        });
        if (!baker.IsPrototype)
            Object.Add(new BodyFollower(baker.World, baker.Entity));
    }
}

[ExecutionOrder(-100)]
internal sealed class BodyFollower(World world, Entity entity) : Component
{
    protected override void OnLateFrame()
    {
        if (world.TryGet(entity, out TransformData pose))
            Transform.SetPose(pose.Position, pose.Rotation);
    }
}
