namespace Zeph.Weapons;

/// <summary>Finds the point along a hull that a line of sight points at.</summary>
public static class AimRailExtension
{
    const float MinAngle = 10;

    /// <summary>The point of the rail nearest to a ray; <paramref name="forward"/> is the rail's direction in the world.</summary>
    public static Vector3 Raycast(this in AimRailData rail, World world, Vector3 forward, Vector3 position, Vector3 direction) =>
        rail.Raycast(world.PositionOf(rail.Start), world.PositionOf(rail.End), forward, position, direction);

    public static Vector3 Raycast(
        this in AimRailData rail, Vector3 startPosition, Vector3 endPosition, Vector3 forward, Vector3 position, Vector3 direction)
    {
        var middle = (startPosition + endPosition) / 2;
        return GetClosestPointOnSegment(middle, middle, forward, position, direction, rail.Length);
    }

    /// <summary>The point at a share of the way from start to end, in the body's own space.</summary>
    public static Vector3 GetPoint(this in AimRailData rail, World world, float share) =>
        Vector3.Lerp(world.Get<TransformData>(rail.Start).Position, world.Get<TransformData>(rail.End).Position, share);

    /// <summary>
    /// The point of the first line nearest to the second, at most half the length from <paramref name="linePoint1"/>. Seen from ahead or
    /// astern any point would do, so the result is <paramref name="midPoint"/>.
    /// </summary>
    public static Vector3 GetClosestPointOnSegment(
        Vector3 midPoint, Vector3 linePoint1, Vector3 lineVec1, Vector3 linePoint2, Vector3 lineVec2, float length)
    {
        float cosine = Vector3.Dot(lineVec1, lineVec2), sineSquared = 1 - cosine * cosine;
        if (sineSquared == 0 || Vectors.Angle(lineVec1, midPoint - linePoint2) is < MinAngle or > 180 - MinAngle)
            return midPoint;

        var offset = linePoint1 - linePoint2;
        float along = (cosine * Vector3.Dot(lineVec2, offset) - Vector3.Dot(lineVec1, offset)) / sineSquared;
        return linePoint1 + Maths.Clamp(along, -length / 2, length / 2) * lineVec1;
    }
}
