/*
 * Answers whether a place lies inside a polygon, near its points or near its edges, which decides
 * where things are scattered and where they are excluded. Points and place must count from the
 * same origin.
 */
namespace ObjectScatter;

/// <summary>Tests the position of a place relative to a shape's points.</summary>
public static class ObjectScatterHelper
{
    /// <summary>Whether the place lies inside the closed polygon.</summary>
    public static bool ContainsPoint(IReadOnlyList<Vector2> points, Vector2 place)
    {
        bool isInside = false;
        for (int i = 0, j = points.Count - 1; i < points.Count; j = i++)
        {
            Vector2 to = points[i], from = points[j];
            // An edge counts only if its ends lie on different sides of the place's height, so the
            // division is never by zero and a shared corner is not counted twice.
            if (place.Y >= to.Y != place.Y >= from.Y && place.X < to.X + (place.Y - to.Y) * (from.X - to.X) / (from.Y - to.Y))
                isInside = !isInside;
        }

        return isInside;
    }

    public static bool IsCloseToPoint(IReadOnlyList<Vector2> points, Vector2 place, float width) =>
        points.Any(point => Vector2.Distance(point, place) <= width);

    public static bool IsCloseToASegment(IReadOnlyList<Vector2> points, Vector2 place, float width, bool loop)
    {
        // Without the loop, a single point has no segment and nothing is close to it.
        for (int i = 0; i < (loop ? points.Count : points.Count - 1); i++)
        {
            if (FindDistanceSegment(place, points[i], points[(i + 1) % points.Count], out _) < width)
                return true;
        }

        return false;
    }

    public static float FindDistanceSegment(Vector2 place, Vector2 from, Vector2 to, out Vector2 closest)
    {
        var way = to - from;
        // Equal ends would divide by zero, so they act as a point.
        float share = way == Vector2.Zero ? 0 : Maths.Clamp01(Vector2.Dot(place - from, way) / way.LengthSquared());
        closest = from + way * share;
        return Vector2.Distance(place, closest);
    }
}
