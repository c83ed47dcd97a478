using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>Makes an entity without a parent move as a rigid body, together with a <see cref="BodyVelocity"/>.</summary>
public struct BodyData() : IComponent
{
    /// <summary>Kilograms; changing it leaves the inertia as it is.</summary>
    public float Mass = 1;

    /// <summary>About the body's own axes through its centre of mass, in kg m². The body cannot be turned about an axis with 0.</summary>
    public Vector3 Inertia = Vector3.One;

    /// <summary>In the entity's own frame.</summary>
    public Vector3 CenterOfMass;

    /// <summary>Share of the velocity that is lost in a second.</summary>
    public float LinearDamping, AngularDamping;

    public float GravityFactor = 1;

    /// <summary>Whether only its own velocity moves the body: gravity, impulses and other bodies then have no effect.</summary>
    public bool IsKinematic;

    public readonly float InverseMass => IsKinematic ? 0 : Inverse(Mass);

    public readonly Vector3 InverseInertia => IsKinematic ? default : new(Inverse(Inertia.X), Inverse(Inertia.Y), Inverse(Inertia.Z));

    static float Inverse(float value) => value > 1e-12f ? 1 / value : 0;
}

public record struct BodyVelocity(Vector3 Linear, Vector3 Angular = default) : IComponent
{
    /// <summary>Of the centre of mass, in world axes, in m/s.</summary>
    public Vector3 Linear = Linear;

    /// <summary>About the body's own axes, in radians a second.</summary>
    public Vector3 Angular = Angular;
}

/// <summary>The shape by which an entity is touched and hit; without <see cref="BodyData"/> it stands wherever it is put.</summary>
/// <remarks>While it is switched off, contacts and queries ignore it; the body still moves.</remarks>
public record struct BodyCollider(ColliderShape Shape, CollisionFilter Filter, CollisionResponse Response = CollisionResponse.Push)
    : IComponent, IEnableable
{
    public float Friction { get; set; } = 0.2f;
    public float Restitution { get; set; }
}

/// <summary>What a collision leads to; of the responses of two bodies the gentler one applies.</summary>
public enum CollisionResponse
{
    /// <summary>The bodies push each other apart, and the contact is reported.</summary>
    Push,

    /// <summary>The bodies pass through each other, and the contact is reported.</summary>
    Report,

    /// <summary>Only rays and overlap queries meet the body.</summary>
    QueriesOnly,
}

/// <summary>Two things meet when each belongs to a category that the other collides with.</summary>
public readonly record struct CollisionFilter(uint BelongsTo, uint CollidesWith = uint.MaxValue)
{
    public static CollisionFilter Everything => new(uint.MaxValue);

    /// <summary>For a query that looks for these categories, whatever they themselves collide with.</summary>
    public static CollisionFilter Against(uint categories) => new(uint.MaxValue, categories);

    public bool Meets(CollisionFilter other) => (BelongsTo & other.CollidesWith) != 0 && (other.BelongsTo & CollidesWith) != 0;
}

/// <summary>Two bodies that touched in the last fixed step; A has the lower number, and the normal points from A to B.</summary>
public readonly record struct Contact(Entity A, Entity B, uint CategoryA, uint CategoryB, Vector3 Point, Vector3 Normal)
{
    /// <summary>Whether the body touches one of this category here.</summary>
    public bool IsBetween(Entity body, uint category) => (A == body && CategoryB == category) || (B == body && CategoryA == category);
}

/// <summary>Where a ray meets a body. One that starts inside meets it at fraction 0, with the normal against the ray.</summary>
public readonly record struct RayHit(Entity Entity, uint Category, Vector3 Point, Vector3 Normal, float Fraction);

/// <summary>A body within a sphere or capsule, with its point nearest to the centre or axis and how far that is from it.</summary>
public readonly record struct Overlap(Entity Entity, Vector3 Point, float Distance);
