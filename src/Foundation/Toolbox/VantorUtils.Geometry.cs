namespace Quill.Toolbox;

// Vectors, ranges kept as a vector (from, to), polygons, and paths given by their corners.
public static partial class VantorUtils
{
    [UnusedByGame]
    public static Vector3 Clamp(this Vector3 vector, float min, float max) => Vector3.Clamp(vector, new Vector3(min), new Vector3(max));

    [UnusedByGame]
    public static Vector3 Divide(this Vector3 vector, Vector3 by) => vector / by;

    [UnusedByGame]
    public static float GetMapValue(this Vector2 range, float value) => float.Lerp(range.X, range.Y, Maths.Clamp01(value));

    [UnusedByGame]
    public static float GetRandomValue(this Vector2 range) => SeededRandom.Shared.Range(range.X, range.Y);

    /// <summary>The largest absolute value of the components.</summary>
    [UnusedByGame]
    public static float GetMaxValue(this Vector3 vector) => Math.Max(Math.Abs(vector.X), Math.Max(Math.Abs(vector.Y), Math.Abs(vector.Z)));

    [UnusedByGame]
    public static Vector2 ToVector2(this Vector3 vector) => new(vector.X, vector.Y);

    [UnusedByGame]
    public static float SignedAngle(this Vector3 vector, Vector3 to, Vector3 normal) => Vectors.SignedAngle(vector, to, normal);

    /// <summary>The position of the value along the line from a to b, as a share; not clamped.</summary>
    [UnusedByGame]
    public static float InverseLerp(Vector3 a, Vector3 b, Vector3 value) => Vector3.Dot(b - a, value - a) / (b - a).LengthSquared();

    [UnusedByGame]
    public static bool CheckPositionInBounds(this Vector2 point, ReadOnlySpan<Vector2> bounds) => Vectors.IsInPolygon(point, bounds);

    [UnusedByGame]
    public static bool Contains(int layerMask, int layer) => (layerMask >> layer & 1) != 0;

    /// <summary>The upper edges are outside, so no rectangle contains itself.</summary>
    [UnusedByGame]
    public static bool Contains(this Rect target, Rect rect) => target.Contains(rect.Min) && target.Contains(rect.Max);

    /// <summary>-1 if the path is null or has fewer than two corners.</summary>
    [UnusedByGame]
    public static float GetLength(this IReadOnlyList<Vector3>? corners) =>
        corners is { Count: > 1 } ? corners.Zip(corners.Skip(1), Vector3.Distance).Sum() : -1;

    /// <summary>The point at this distance along the path, limited to its ends; zero without a path.</summary>
    [UnusedByGame]
    public static Vector3 TraceDistance(this IReadOnlyList<Vector3>? corners, float distance)
    {
        if (corners is not { Count: > 1 })
            return Vector3.Zero;

        for (var i = 1; i < corners.Count; i++)
        {
            var length = Vector3.Distance(corners[i - 1], corners[i]);
            if (distance <= length)
                return Vector3.Lerp(corners[i - 1], corners[i], Maths.Clamp01(distance / length));
            distance -= length;
        }

        return corners[^1];
    }

    /// <summary>Shows the path as debug lines for this many seconds.</summary>
    [UnusedByGame]
    public static void DrawDebug(this IReadOnlyList<Vector3> corners, Color color, float duration = 0)
    {
        for (var i = 1; i < corners.Count; i++)
            App.Current.Graphics.DebugLines.Line(corners[i - 1], corners[i], color, duration);
    }
}
