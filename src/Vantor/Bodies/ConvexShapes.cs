namespace Vantor.Bodies;

/// <summary>A solid without hollows.</summary>
internal abstract class ConvexShape(Vector3[] points, float radius = 0) : ColliderShape(points, radius)
{
    public Vector3 Center { get; } = points.Aggregate(Vector3.Add) / points.Length;

    /// <summary>The point of the solid that lies farthest in this direction.</summary>
    public abstract Vector3 Farthest(Vector3 direction);

    /// <summary>Where a ray enters, as a share of its length; a ray that starts inside enters at 0 and meets no surface.</summary>
    public abstract bool IntersectsRay(Vector3 from, Vector3 way, out float share, out Vector3 normal);
}

internal sealed class BallShape(Vector3 center, float radius) : ConvexShape([center], radius)
{
    readonly float _Radius = radius;

    public override Vector3 UnitInertia => new(0.4f * _Radius * _Radius);

    public override Vector3 Farthest(Vector3 direction) =>
        direction.Length() is > 0 and var length ? Center + direction * (_Radius / length) : Center;

    public override bool IntersectsRay(Vector3 from, Vector3 way, out float share, out Vector3 normal)
    {
        // Measured from the point of the line nearest to the centre, so that a distant start costs no precision.
        var nearest = -Vector3.Dot(from - Center, way) / way.LengthSquared();
        var half = _Radius * _Radius - Vector3.DistanceSquared(from + way * nearest, Center);
        half = half < 0 ? float.NaN : MathF.Sqrt(half / way.LengthSquared());
        share = MathF.Max(nearest - half, 0);
        normal = share > 0 ? Vector3.Normalize(from + way * share - Center) : Vector3.Zero;
        return nearest + half >= 0;
    }
}

/// <summary>A solid between flat faces.</summary>
internal abstract class FacedShape(Vector3[] points) : ConvexShape(points)
{
    protected abstract Plane[] Faces { get; }

    public override bool IntersectsRay(Vector3 from, Vector3 way, out float share, out Vector3 normal)
    {
        share = 0;
        normal = Vector3.Zero;
        var leaves = float.PositiveInfinity;
        foreach (var face in Faces)
        {
            float above = Plane.DotCoordinate(face, from), climb = Vector3.Dot(face.Normal, way);
            if (!(above <= 0 || climb < 0))
                return false;

            var crossing = -above / climb;
            if (climb > 0)
            {
                leaves = MathF.Min(leaves, crossing);
            }
            else if (climb < 0 && crossing > share)
            {
                share = crossing;
                normal = face.Normal;
            }
        }

        return share <= leaves;
    }
}

internal sealed class BoxShape(Vector3 center, Vector3 half) : FacedShape([center - half, center + half])
{
    protected override Plane[] Faces { get; } =
    [
        new(Vector3.UnitX, -center.X - half.X), new(-Vector3.UnitX, center.X - half.X),
        new(Vector3.UnitY, -center.Y - half.Y), new(-Vector3.UnitY, center.Y - half.Y),
        new(Vector3.UnitZ, -center.Z - half.Z), new(-Vector3.UnitZ, center.Z - half.Z),
    ];

    public override Vector3 Farthest(Vector3 direction) => Center + Vector3.CopySign(Bounds.Extents, direction);
}

internal sealed class HullShape(Vector3[] points) : FacedShape(points)
{
    /// <summary>The share of the solid's size by which a corner may stand out of a face.</summary>
    const float Flatness = 1e-5f;

    protected override Plane[] Faces => field ??= [.. FindFaces()];

    public override Vector3 Farthest(Vector3 direction)
    {
        var best = Vector3.Zero;
        var reach = float.NegativeInfinity;
        foreach (var point in Points)
        {
            var along = Vector3.Dot(point, direction);
            if (along > reach)
            {
                best = point;
                reach = along;
            }
        }

        return best;
    }

    /// <summary>Three corners span a face if all others lie behind them; with a few dozen corners all threes are soon tried.</summary>
    List<Plane> FindFaces()
    {
        List<Plane> faces = [];
        for (var a = 0; a < Points.Length; a++)
        {
            for (var b = a + 1; b < Points.Length; b++)
            {
                for (var c = b + 1; c < Points.Length; c++)
                {
                    var face = Plane.CreateFromVertices(Points[a], Points[b], Points[c]);
                    AddFace(faces, face);
                    AddFace(faces, new Plane(-face.Normal, -face.D));
                }
            }
        }

        return faces;
    }

    void AddFace(List<Plane> faces, Plane face)
    {
        var allowance = Bounds.Size.Length() * Flatness;
        if (float.IsFinite(face.D) && Array.TrueForAll(Points, point => Plane.DotCoordinate(face, point) <= allowance)
            && !faces.Exists(known => Vector3.DistanceSquared(known.Normal, face.Normal) < 1e-8f))
            faces.Add(face);
    }
}
