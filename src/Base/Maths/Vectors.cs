namespace Vantor;

/// <summary>Directions of our space (x right, y up, z forward) and vector helpers that accept zero lengths.</summary>
public static class Vectors
{
    const float TinyLength = 1e-5f;

    public static Vector3 Right => Vector3.UnitX;
    public static Vector3 Up => Vector3.UnitY;
    public static Vector3 Forward => Vector3.UnitZ;

    /// <summary>The corners of a square around the origin, one unit from it along each axis.</summary>
    public static IReadOnlyList<Vector2> SquareCorners { get; } = [new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)];

    /// <summary>The direction, or zero for a vector too short to have one.</summary>
    public static Vector3 Normalized(this Vector3 vector) => vector.Length() is > TinyLength and var length ? vector / length : default;
    public static Vector2 Normalized(this Vector2 vector) => vector.Length() is > TinyLength and var length ? vector / length : default;

    /// <summary>The direction of a vector, or the fallback for a vector too short to have one.</summary>
    public static Vector3 NormalizedOr(this Vector3 vector, Vector3 fallback) =>
        vector.Length() is > TinyLength and var length ? vector / length : fallback;

    public static Vector3 WithX(this Vector3 vector, float x) => vector with { X = x };
    public static Vector3 WithY(this Vector3 vector, float y) => vector with { Y = y };
    public static Vector3 WithZ(this Vector3 vector, float z) => vector with { Z = z };

    /// <summary>The position on the plane of the sea.</summary>
    public static Vector2 XZ(this Vector3 vector) => new(vector.X, vector.Z);
    public static Vector3 AtHeight(this Vector2 place, float y) => new(place.X, y, place.Y);

    public static bool IsFinite(this Vector3 vector) => float.IsFinite(vector.X) && float.IsFinite(vector.Y) && float.IsFinite(vector.Z);
    public static bool Approximately(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < TinyLength * TinyLength;

    public static Vector3 ClampLength(this Vector3 vector, float max) =>
        vector.LengthSquared() > max * max ? vector * (max / vector.Length()) : vector;

    public static Vector2 ClampLength(this Vector2 vector, float max) =>
        vector.LengthSquared() > max * max ? vector * (max / vector.Length()) : vector;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float maxStep) =>
        Vector3.Distance(from, to) <= maxStep ? to : from + (to - from).Normalized() * maxStep;

    /// <summary>Whether the point is in the polygon: if so, an odd number of edges pass it on the side of smaller x.</summary>
    /// <param name="corners">In either direction. The last corner is connected to the first.</param>
    public static bool IsInPolygon(Vector2 point, ReadOnlySpan<Vector2> corners)
    {
        bool isInside = false;
        for (int i = 0, before = corners.Length - 1; i < corners.Length; before = i++)
            isInside ^= PassesLeftOf(point, corners[before], corners[i]);
        return isInside;
    }

    public static Vector3 Project(Vector3 vector, Vector3 onto)
    {
        var direction = onto.Normalized();
        return direction * Vector3.Dot(vector, direction);
    }

    public static Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) => vector - Project(vector, normal);

    /// <summary>The angle between two directions in degrees, 0 to 180; 0 when one is zero.</summary>
    public static float Angle(Vector3 from, Vector3 to)
    {
        float sine = Vector3.Cross(from, to).Length(), cosine = Vector3.Dot(from, to);
        return sine == 0 && cosine == 0 ? 0 : MathF.Atan2(sine, cosine) * Maths.ToDegrees;
    }

    /// <summary>The angle, with the sign of the rotation about the axis.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) =>
        Vector3.Dot(axis, Vector3.Cross(from, to)) < 0 ? -Angle(from, to) : Angle(from, to);

    /// <summary>Degrees from +z towards +x, -180 to 180.</summary>
    public static float Heading(this Vector3 direction) => MathF.Atan2(direction.X, direction.Z) * Maths.ToDegrees;

    /// <summary>Some unit vector at right angles to this one.</summary>
    public static Vector3 Perpendicular(this Vector3 vector) =>
        Vector3.Cross(vector.Normalized(), MathF.Abs(vector.Normalized().Y) < 0.9f ? Up : Right).Normalized();

    /// <summary>Turns the direction evenly and blends the length.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float share)
    {
        share = Maths.Clamp01(share);
        float startLength = from.Length(), endLength = to.Length();
        if (startLength <= TinyLength || endLength <= TinyLength)
            return Vector3.Lerp(from, to, share);

        from /= startLength;
        to /= endLength;
        float cosine = Vector3.Dot(from, to);
        var across = to - from * cosine;

        // For such a small angle the arc is as long as its chord, to the last digit.
        if (cosine > 0 && across.LengthSquared() < 1e-8f)
            return (from + across * share) * float.Lerp(startLength, endLength, share);

        var side = cosine < -0.999999f ? from.Perpendicular() : across.Normalized();
        var (sine, rest) = MathF.SinCos(MathF.Atan2(across.Length(), cosine) * share);
        return (from * rest + side * sine) * float.Lerp(startLength, endLength, share);
    }

    static bool PassesLeftOf(Vector2 point, Vector2 from, Vector2 to) => point.Y > from.Y != point.Y > to.Y
        && point.X > from.X + (point.Y - from.Y) / (to.Y - from.Y) * (to.X - from.X);
}
