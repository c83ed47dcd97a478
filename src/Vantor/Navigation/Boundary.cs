namespace Vantor.Navigation;

/// <summary>The outer edge of a navigation mesh or that of a hole. The mesh lies to the left of it.</summary>
sealed class Boundary(Vector2[] points)
{
    /// <summary>Metres between the boundary and points placed beside it, so that rounding never leaves them on its wrong side.</summary>
    const float Gap = 0.05f;

    readonly Vector2 _Min = points.Aggregate(Vector2.Min);
    readonly Vector2 _Max = points.Aggregate(Vector2.Max);

    public IReadOnlyList<Vector2> Points => points;

    /// <summary>Positive when <paramref name="other"/> points to the left of <paramref name="direction"/>.</summary>
    public static float Side(Vector2 direction, Vector2 other) => direction.X * other.Y - direction.Y * other.X;

    public bool Encloses(Vector2 place) => !IsApartFrom(place, place) && Vectors.IsInPolygon(place, points);

    public bool IsCrossed(Vector2 start, Vector2 end)
    {
        if (IsApartFrom(Vector2.Min(start, end), Vector2.Max(start, end)))
            return false;
        var from = points[^1];
        foreach (var to in points)
        {
            if (Separates(start, end, from, to) && Separates(from, to, start, end))
                return true;
            from = to;
        }

        return false;
    }

    /// <summary>The point of the mesh that is nearest to a place beyond this boundary.</summary>
    public Vector2 NearestBeside(Vector2 place)
    {
        var nearest = Beside(0);
        for (int i = 0; i < points.Length; i++)
        {
            var from = Beside(i);
            var way = Beside(i + 1) - from;
            var foot = from + way * Maths.Clamp01(Vector2.Dot(place - from, way) / way.LengthSquared());
            if (Vector2.DistanceSquared(foot, place) < Vector2.DistanceSquared(nearest, place))
                nearest = foot;
        }

        return nearest;
    }

    /// <summary>The corners that reach into the mesh: a shortest path bends nowhere else.</summary>
    public IEnumerable<PathCorner> JuttingCorners() => Enumerable.Range(0, points.Length)
        .Where(i => Side(At(i) - At(i - 1), At(i + 1) - At(i)) < 0)
        .Select(i => new PathCorner(Beside(i), At(i), At(i - 1), At(i + 1)));

    static bool Separates(Vector2 lineStart, Vector2 lineEnd, Vector2 one, Vector2 other) =>
        Side(lineEnd - lineStart, one - lineStart) > 0 != Side(lineEnd - lineStart, other - lineStart) > 0;

    bool IsApartFrom(Vector2 min, Vector2 max) => max.X < _Min.X || max.Y < _Min.Y || min.X > _Max.X || min.Y > _Max.Y;

    Vector2 At(int index) => points[(index + points.Length) % points.Length];

    Vector2 Beside(int index)
    {
        var along = ((At(index) - At(index - 1)).Normalized() + (At(index + 1) - At(index)).Normalized()).Normalized();
        return At(index) + new Vector2(-along.Y, along.X) * Gap;
    }
}

/// <summary>The <c>Place</c> at which paths round the <c>Tip</c> of a boundary, with the boundary's points before and after it.</summary>
readonly record struct PathCorner(Vector2 Place, Vector2 Tip, Vector2 Before, Vector2 After)
{
    /// <summary>Whether the line from a point grazes the tip; one that would go on into the obstacle is on no shortest path.</summary>
    public bool IsGrazedFrom(Vector2 point) => Boundary.Side(Tip - point, Before - Tip) * Boundary.Side(Tip - point, After - Tip) >= 0;
}
