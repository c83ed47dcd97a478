using System.Runtime.CompilerServices;

namespace Vantor.Drawing;

/// <summary>The six planes around what a view-projection matrix shows.</summary>
public struct Frustum
{
    InlineArray6<Vector4> _Planes;

    public Frustum(in Matrix4x4 viewProjection)
    {
        var columns = Matrix4x4.Transpose(viewProjection);
        for (int axis = 0; axis < 3; axis++)
        {
            _Planes[2 * axis] = InMetres(columns.W + columns[axis]);
            _Planes[2 * axis + 1] = InMetres(columns.W - columns[axis]);
        }
    }

    /// <summary>False only when the box is certainly out of sight.</summary>
    public readonly bool Touches(Bounds box)
    {
        var (center, extents) = (new Vector4(box.Center, 1), box.Size / 2);
        foreach (var plane in _Planes)
            if (Vector4.Dot(plane, center) + Vector3.Dot(Vector3.Abs(plane.AsVector3()), extents) < 0)
                return false;
        return true;
    }

    /// <summary>The same for a ball, which is cheaper.</summary>
    public readonly bool TouchesBall(Vector3 center, float radius)
    {
        var point = new Vector4(center, 1);
        foreach (var plane in _Planes)
            if (Vector4.Dot(plane, point) < -radius)
                return false;
        return true;
    }

    /// <summary>A far plane at infinity has no direction, and stays as it is.</summary>
    static Vector4 InMetres(Vector4 plane) => plane.AsVector3().Length() is > 0 and var length ? plane / length : plane;
}
