using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Vantor.Bodies;

/// <summary>A convex shape as the solver needs it: scaled, and shifted so that the centre of mass is its origin.</summary>
internal sealed class ConvexProxy(ConvexShape shape) : RigidBodyShape
{
    public Vector3 Scale { get; set; } = Vector3.One;
    public Vector3 Shift { get; set; }

    public override void SupportMap(in JVector direction, out JVector result) =>
        result = shape.Farthest((Vector3)direction * Scale) * Scale + Shift;

    public override void GetCenter(out JVector point) => point = shape.Center * Scale + Shift;

    /// <summary>
    /// Exact and fast, unlike the solver's own iterative search. Scaling does not change the share of the ray at which it hits.
    /// </summary>
    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var hits = shape.IntersectsRay(((Vector3)origin - Shift) / Scale, (Vector3)direction / Scale, out lambda, out var outwards);
        normal = outwards == Vector3.Zero ? outwards : Vector3.Normalize(outwards / Scale);
        return hits;
    }

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        var turn = Matrix4x4.CreateFromQuaternion(orientation);
        var center = Vector3.TransformNormal(shape.Bounds.Center * Scale + Shift, turn) + (Vector3)position;
        var half = Vector3.Abs(shape.Bounds.Extents * Scale);
        var reach = (Vector4.Abs(turn.X) * half.X + Vector4.Abs(turn.Y) * half.Y + Vector4.Abs(turn.Z) * half.Z).AsVector3();
        box = new JBoundingBox(center - reach, center + reach);
    }
}

/// <summary>The axis of a capsule; with equal ends, the centre of a sphere.</summary>
internal readonly struct Segment(Vector3 from, Vector3 to) : ISupportMappable
{
    public void SupportMap(in JVector direction, out JVector result) => result = Vector3.Dot(to - from, direction) > 0 ? to : from;

    public void GetCenter(out JVector point) => point = (from + to) / 2;
}
