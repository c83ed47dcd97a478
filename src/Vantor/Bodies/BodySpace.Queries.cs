using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Vantor.Entities;

namespace Vantor.Bodies;

public sealed partial class BodySpace
{
    /// <summary>The solver's limit on a ray is exclusive; a body at its very end must still count.</summary>
    const float WholeRay = 1.0001f;

    readonly DynamicTree.RayCastFilterPre _IsAsked;
    readonly DynamicTree.RayCastFilterPost _IsAccepted;
    readonly List<IDynamicTreeProxy> _Near = [];
    readonly List<Overlap> _AnyOverlap = [];
    RayQuestion _Ray;

    /// <summary>The nearest body between two points that the filter meets and that <paramref name="accept"/> does not refuse.</summary>
    public bool Ray(Vector3 from, Vector3 to, CollisionFilter filter, out RayHit hit, Func<RayHit, bool>? accept = null) =>
        Cast(new RayQuestion(from, to - from, filter, accept, null), out hit);

    /// <summary>Fills the list with all bodies between two points, each once, the nearest first.</summary>
    public void RayAll(Vector3 from, Vector3 to, CollisionFilter filter, List<RayHit> hits, Func<RayHit, bool>? accept = null)
    {
        hits.Clear();
        Cast(new RayQuestion(from, to - from, filter, accept, hits), out _);
        hits.Sort(static (one, other) => (one.Fraction, one.Entity.Index).CompareTo((other.Fraction, other.Entity.Index)));
    }

    /// <summary>Whether any body reaches into the sphere.</summary>
    public bool Sphere(Vector3 center, float radius, CollisionFilter filter) => Sphere(center, radius, filter, _AnyOverlap);

    /// <summary>Fills the list with the bodies that reach into the sphere, each once, the nearest first; false if there is none.</summary>
    /// <param name="wanted">Is asked before a body is measured, which is the dear part.</param>
    public bool Sphere(Vector3 center, float radius, CollisionFilter filter, List<Overlap> found, Func<Entity, bool>? wanted = null) =>
        Capsule(center, center, radius, filter, found, wanted);

    /// <summary>As the sphere, for everything within the radius of the line between two points.</summary>
    public bool Capsule(
        Vector3 from, Vector3 to, float radius, CollisionFilter filter, List<Overlap> found, Func<Entity, bool>? wanted = null)
    {
        found.Clear();
        _Near.Clear();
        if (_World.IsDisposed || !(to - from).IsFinite())
            return false;

        var reach = new Vector3(radius);
        _Solver.DynamicTree.Query(_Near, new JBoundingBox(Vector3.Min(from, to) - reach, Vector3.Max(from, to) + reach));
        foreach (var proxy in _Near)
        {
            if (!IsMet(proxy, filter) || wanted?.Invoke(Owner(proxy).Entity) == false)
                continue;
            if (Nearest((RigidBodyShape)proxy, from, to) is var overlap && overlap.Distance <= radius)
                KeepNearest(found, overlap);
        }

        found.Sort(static (one, other) => (one.Distance, one.Entity.Index).CompareTo((other.Distance, other.Entity.Index)));
        return found.Count > 0;
    }

    /// <summary>
    /// Whether the box around some body that the filter meets touches this box. False means that no query in it can find one.
    /// </summary>
    public bool MayBeInBox(Vector3 low, Vector3 high, CollisionFilter filter)
    {
        _Near.Clear();
        if (!_World.IsDisposed)
            _Solver.DynamicTree.Query(_Near, new JBoundingBox(low, high));
        foreach (var proxy in _Near)
        {
            if (IsMet(proxy, filter))
                return true;
        }

        return false;
    }

    bool Cast(RayQuestion ray, out RayHit hit)
    {
        hit = default;
        if (_World.IsDisposed || !ray.Way.IsFinite() || ray.Way == Vector3.Zero)
            return false;

        // Whoever accepts a hit may cast a ray of their own.
        var outer = _Ray;
        _Ray = ray;
        var found =
            _Solver.DynamicTree.RayCast(ray.From, ray.Way, WholeRay, _IsAsked, _IsAccepted, out var proxy, out var normal, out var at);
        _Ray = outer;
        if (found)
            hit = ray.Hit(Owner(proxy!), normal, at);
        return found;
    }

    bool IsMet(IDynamicTreeProxy proxy, CollisionFilter filter) =>
        Owner(proxy) is var body && body.Filter.Meets(filter) && _World.Has<BodyCollider>(body.Entity);

    bool IsAsked(IDynamicTreeProxy proxy) => IsMet(proxy, _Ray.Filter);

    bool IsAccepted(DynamicTree.RayCastResult result)
    {
        var hit = _Ray.Hit(Owner(result.Entity!), result.Normal, result.Lambda);
        if (_Ray.Accept?.Invoke(hit) == false)
            return false;
        if (_Ray.All is not { } hits)
            return true;

        var known = 0;
        while (known < hits.Count && hits[known].Entity != hit.Entity)
            known++;
        if (known == hits.Count)
            hits.Add(hit);
        else if (hit.Fraction < hits[known].Fraction)
            hits[known] = hit;
        return false;
    }

    static Overlap Nearest(RigidBodyShape shape, Vector3 from, Vector3 to)
    {
        var body = Owner(shape);
        var axis = new Segment(Vector3.Zero, to - from);
        if (shape.Distance(axis, JQuaternion.Identity, from, out _, out var onBody, out _, out var distance))
            return new Overlap(body.Entity, body.Filter.BelongsTo, onBody, distance);

        // The axis itself reaches into the body.
        var entry = from != to && shape.RayCast(from, to - from, out _, out var at) ? Math.Min(at, 1) : 0;
        return new Overlap(body.Entity, body.Filter.BelongsTo, Vector3.Lerp(from, to, entry), 0);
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

    readonly record struct RayQuestion(Vector3 From, Vector3 Way, CollisionFilter Filter, Func<RayHit, bool>? Accept, List<RayHit>? All)
    {
        public RayHit Hit(SolverBody body, Vector3 normal, float fraction)
        {
            fraction = Math.Min(fraction, 1);
            normal = normal == Vector3.Zero ? -Vector3.Normalize(Way) : normal;
            return new RayHit(body.Entity, body.Filter.BelongsTo, From + Way * fraction, normal, fraction);
        }
    }
}
