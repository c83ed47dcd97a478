/*
 * Finds upright bounds, either around points or around a box put through a matrix, without
 * visiting the box's eight corners.
 */
namespace Vantor.Drawing;

/// <summary>Boxes for culling.</summary>
static class Boxes
{
    public static Bounds Around(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
            return default;
        Vector3 min = points[0], max = points[0];
        foreach (var point in points)
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        return new Bounds((min + max) / 2, max - min);
    }

    /// <summary>The upright box around a box that is moved, turned and scaled.</summary>
    public static Bounds Moved(Bounds box, in Matrix4x4 matrix)
    {
        // Absolute values keep the axes' shares from cancelling: a unit cube turned 45 degrees
        // about y becomes 0.71 + 0.71 = 1.41 wide.
        var size = Vector3.Abs(matrix.X.AsVector3()) * box.Size.X + Vector3.Abs(matrix.Y.AsVector3()) * box.Size.Y
            + Vector3.Abs(matrix.Z.AsVector3()) * box.Size.Z;
        return new Bounds(Vector3.Transform(box.Center, matrix), size);
    }
}
