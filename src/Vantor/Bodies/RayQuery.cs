using Jitter2.Collision.Shapes;
using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>A search for the first shape that a ray hits, with the nearest hit so far.</summary>
internal ref struct RayQuery(Vector3 from, Vector3 way, Entity except)
{
    /// <summary>The solver's limit on a ray is exclusive; a body at its very end must still count.</summary>
    const float WholeRay = 1.0001f;

    public readonly BoxBlocks.Line Line = new(from, way);

    /// <summary>The entity whose body the ray passes through.</summary>
    public readonly Entity Except = except;

    public RayHit Nearest;

    /// <summary>The share of the ray within which a hit still counts.</summary>
    public float Share { get; private set; } = WholeRay;

    public bool HasHit { get; private set; }

    public void Try(RigidBodyShape shape)
    {
        if (!shape.RayCast(from, way, out var normal, out var at) || at >= Share)
            return;

        Nearest = HitOf(BodySpace.Owner(shape), normal, Math.Min(at, 1));
        Share = at;
        HasHit = true;
    }

    readonly RayHit HitOf(SolverBody body, Vector3 normal, float fraction)
    {
        normal = normal == Vector3.Zero ? -Vector3.Normalize(way) : normal;
        return new RayHit(body.Entity, body.Filter.BelongsTo, from + way * fraction, normal, fraction);
    }
}
