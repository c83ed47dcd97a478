namespace Vantor.Bodies;

/// <summary>The form of a collider in its entity's own frame; it never changes, so any number of bodies can share it.</summary>
public abstract class ColliderShape
{
    private protected ColliderShape(Vector3[] points, float radius)
    {
        if (points.Length == 0)
            throw new ArgumentException("A collider needs at least one point.");

        Points = points;
        Bounds = new Bounds(points.Aggregate(Vector3.Min) - new Vector3(radius), points.Aggregate(Vector3.Max) + new Vector3(radius));
    }

    public Bounds Bounds { get; }

    /// <summary>The inertia of one kilogram in this form, estimated from the box around it.</summary>
    public virtual Vector3 UnitInertia
    {
        get
        {
            var squares = Bounds.Size * Bounds.Size;
            return new Vector3(squares.Y + squares.Z, squares.X + squares.Z, squares.X + squares.Y) / 12;
        }
    }

    internal Vector3[] Points { get; }

    public static ColliderShape Box(Vector3 size, Vector3 center = default) => new BoxShape(center, Vector3.Abs(size) / 2);

    public static ColliderShape Sphere(float radius, Vector3 center = default) => new BallShape(center, radius);

    /// <summary>The smallest convex solid around the points; every test walks all of them, so a few dozen is a good number.</summary>
    public static ColliderShape Hull(ReadOnlySpan<Vector3> points) => new HullShape([.. points]);

    /// <summary>A surface of triangles for what does not move, such as an island; it is solid from the front only.</summary>
    /// <remarks>The front of a triangle a, b, c is where cross(b - a, c - a) points.</remarks>
    public static ColliderShape Mesh(ReadOnlySpan<Vector3> positions, ReadOnlySpan<int> indices) =>
        new MeshShape([.. positions], [.. indices]);
}

internal sealed class MeshShape(Vector3[] positions, int[] indices) : ColliderShape(positions, 0)
{
    public int[] Indices => indices;
}
