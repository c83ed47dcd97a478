using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Vantor.Bodies;

/// <summary>Tells the solver which pairs to look at and which to push apart, and notes every pair that touches.</summary>
internal sealed class ContactCollector : IBroadPhaseFilter, INarrowPhaseFilter
{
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
        var (a, b) = (BodySpace.Owner(proxyA), BodySpace.Owner(proxyB));
        return a.Response is not CollisionResponse.QueriesOnly && b.Response is not CollisionResponse.QueriesOnly
            && a.Filter.Meets(b.Filter);
    }

    public bool Filter(
        RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        var (a, b) = (BodySpace.Owner(shapeA), BodySpace.Owner(shapeB));
        var pushes = a.Response is CollisionResponse.Push && b.Response is CollisionResponse.Push
            && _Edges.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);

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
}
