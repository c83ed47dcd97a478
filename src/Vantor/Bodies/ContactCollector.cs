using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Vantor.Bodies;

/// <summary>Tells the solver which pairs to look at and which to push apart, and notes every pair that touches.</summary>
internal sealed class ContactCollector : IBroadPhaseFilter, INarrowPhaseFilter
{
    /// <summary>The cosine of the angle by which a contact's normal may be turned without a check.</summary>
    const float SmallTurn = 0.9f;

    /// <summary>Metres by which a mesh may rise above a plane and still lie behind it.</summary>
    const float Flatness = 0.05f;

    /// <summary>Around a corner with more triangles than this, the solver's filter has the last word.</summary>
    const int MaxAround = 32;

    readonly TriangleEdgeCollisionFilter _Edges = new();
    readonly HashSet<(int, int)> _Pairs = [];

    public List<Contact> Contacts { get; } = [];

    public void Begin()
    {
        _Pairs.Clear();
        Contacts.Clear();
    }

    public void End() => Contacts.Sort(static (one, other) => (one.A.Index, one.B.Index).CompareTo((other.A.Index, other.B.Index)));

    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        var a = BodySpace.Owner(proxyA);
        var b = BodySpace.Owner(proxyB);
        return a.Response is not CollisionResponse.QueriesOnly && b.Response is not CollisionResponse.QueriesOnly
            && a.Filter.Meets(b.Filter);
    }

    public bool Filter(
        RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        var a = BodySpace.Owner(shapeA);
        var b = BodySpace.Owner(shapeB);
        var pushes = a.Response is CollisionResponse.Push && b.Response is CollisionResponse.Push
            && Pushes(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);

        Vector3 direction = normal;
        if (a.Entity.Index > b.Entity.Index)
        {
            (a, b) = (b, a);
            direction = -direction;
        }

        if (_Pairs.Add((a.Entity.Index, b.Entity.Index)))
            Contacts.Add(new Contact(a.Entity, b.Entity, a.Filter.BelongsTo, b.Filter.BelongsTo, (pointA + pointB) * 0.5f, direction));
        return pushes;
    }

    /// <summary>
    /// So that bodies do not catch on the edges between a mesh's triangles, the solver's filter turns contacts there to the nearest face.
    /// At a sharp corner this may be a face that the body does not touch, and a ship that leans on the corner would be held fast.
    /// </summary>
    bool Pushes(
        RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        var measured = (pointA, pointB, normal, penetration);
        if (!_Edges.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration))
            return false;

        if (JVector.Dot(measured.normal, normal) < SmallTurn
            && (shapeA is TriangleShape a ? IsCorner(a, measured.pointA, measured.normal)
                : shapeB is TriangleShape b && IsCorner(b, measured.pointB, -measured.normal)))
            (pointA, pointB, normal, penetration) = measured;
        return true;
    }

    /// <summary>
    /// Whether all triangles around the touched corner lie behind a plane through the point, as only where it juts out. To a body inside
    /// the mesh a hollow looks the same, but there all of them face away.
    /// </summary>
    static bool IsCorner(TriangleShape triangle, JVector point, JVector outwards)
    {
        var mesh = triangle.Mesh;
        var body = triangle.RigidBody;
        var toMesh = Quaternion.Conjugate(body.Orientation);
        var normal = Vector3.Transform(outwards, toMesh);
        float limit = Vector3.Dot(Vector3.Transform(point - body.Position, toMesh), normal) + Flatness;

        var own = mesh.Indices[triangle.Index];
        int corner = Foremost(own.IndexA, Foremost(own.IndexB, own.IndexC));
        bool isFront = false;
        int index = triangle.Index;
        for (int seen = 0; seen < MaxAround && index >= 0; seen++)
        {
            var next = mesh.Indices[index];
            if (Height(Foremost(next.IndexA, Foremost(next.IndexB, next.IndexC))) >= limit)
                return false;

            isFront |= Vector3.Dot(next.Normal, normal) > 0;
            index = NextAround(corner, next);
            if (index == triangle.Index)
                return isFront;
        }

        return false;

        static int NextAround(int corner, in TriangleMesh.Triangle from)
        {
            if (from.IndexA == corner)
                return from.NeighborC;
            return from.IndexB == corner ? from.NeighborA : from.NeighborB;
        }

        int Foremost(int one, int other) => Height(one) > Height(other) ? one : other;

        float Height(int corner) => Vector3.Dot(mesh.Vertices[corner], normal);
    }
}
