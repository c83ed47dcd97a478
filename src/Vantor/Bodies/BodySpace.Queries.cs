using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Vantor.Entities;

namespace Vantor.Bodies;

public sealed partial class BodySpace
{
    readonly ShapeIndex _Index;
    readonly List<RigidBodyShape> _Near = [];
    readonly List<Overlap> _AnyOverlap = [];

    /// <summary>The nearest body between two points that the filter meets.</summary>
    /// <param name="except">An entity to ignore, such as the hull from inside which the ray starts.</param>
    public bool CastRay(Vector3 from, Vector3 to, CollisionFilter filter, out RayHit hit, Entity except = default)
    {
        var ray = new RayQuery(from, to - from, except);
        if (!_World.IsDisposed && from != to && (to - from).IsFinite())
            _Index.Cast(ref ray, filter);
        hit = ray.Nearest;
        return ray.HasHit;
    }

    /// <summary>Whether any body reaches into the sphere.</summary>
    public bool OverlapSphere(Vector3 center, float radius, CollisionFilter filter) => OverlapSphere(center, radius, filter, _AnyOverlap);

    /// <summary>Fills the list with the bodies that reach into the sphere, each once, the nearest first; false if there is none.</summary>
    /// <param name="wanted">Checked before a body is measured, which is the expensive part.</param>
    public bool OverlapSphere(
        Vector3 center, float radius, CollisionFilter filter, List<Overlap> found, Func<Entity, bool>? wanted = null) =>
        OverlapCapsule(center, center, radius, filter, found, wanted);

    /// <summary>
    /// Fills the list with the bodies within the radius of the line between two points, each once, the nearest first; false if there is
    /// none.
    /// </summary>
    /// <param name="wanted">Checked before a body is measured, which is the expensive part.</param>
    public bool OverlapCapsule(
        Vector3 from, Vector3 to, float radius, CollisionFilter filter, List<Overlap> found, Func<Entity, bool>? wanted = null)
    {
        found.Clear();
        _Near.Clear();
        if (_World.IsDisposed || !(to - from).IsFinite())
            return false;

        var reach = new Vector3(radius);
        _Index.Gather(Vector3.Min(from, to) - reach, Vector3.Max(from, to) + reach, filter, _Near);
        foreach (var shape in _Near)
        {
            if (wanted?.Invoke(Owner(shape).Entity) == false)
                continue;
            var overlap = Nearest(shape, from, to);
            if (overlap.Distance <= radius)
                KeepNearest(found, overlap);
        }

        found.Sort(static (one, other) => (one.Distance, one.Entity.Index).CompareTo((other.Distance, other.Entity.Index)));
        return found.Count > 0;
    }

    /// <summary>A grid of the wanted bodies that the filter meets, for queries that come by the hundred.</summary>
    /// <param name="wanted">Called for each body once after every fixed step.</param>
    public BodyGrid Grid(CollisionFilter filter, Func<Entity, bool>? wanted = null) => new(_Index, filter, wanted);

    static Overlap Nearest(RigidBodyShape shape, Vector3 from, Vector3 to)
    {
        var entity = Owner(shape).Entity;
        var axis = new Segment(Vector3.Zero, to - from);
        if (shape.Distance(axis, JQuaternion.Identity, from, out _, out var onBody, out _, out var distance))
            return new Overlap(entity, onBody, distance);

        // The axis itself reaches into the body.
        var entry = from != to && shape.RayCast(from, to - from, out _, out var at) ? Math.Min(at, 1) : 0;
        return new Overlap(entity, Vector3.Lerp(from, to, entry), 0);
    }

    static void KeepNearest(List<Overlap> found, Overlap overlap)
    {
        var known = 0;
        while (known < found.Count && found[known].Entity != overlap.Entity)
            known++;
        if (known == found.Count)
            found.Add(overlap);
        else if (overlap.Distance < found[known].Distance)
            found[known] = overlap;
    }
}
