using System.Runtime.Intrinsics;

namespace Vantor.Drawing;

/// <summary>The six planes around what a view-projection matrix shows, side by side, so that all are tested at once.</summary>
public readonly struct Frustum
{
    /// <summary>The planes' directions and distances. The last two lanes repeat the first.</summary>
    readonly Vector256<float> _X, _Y, _Z, _W;

    public Frustum(in Matrix4x4 viewProjection)
    {
        var columns = Matrix4x4.Transpose(viewProjection);
        for (int lane = 0; lane < Vector256<float>.Count; lane++)
        {
            var axis = columns[lane / 2 % 3];
            var plane = InMetres(lane % 2 == 0 ? columns.W + axis : columns.W - axis);
            _X = _X.WithElement(lane, plane.X);
            _Y = _Y.WithElement(lane, plane.Y);
            _Z = _Z.WithElement(lane, plane.Z);
            _W = _W.WithElement(lane, plane.W);
        }
    }

    /// <summary>The part of another frustum on the positive side of a further plane.</summary>
    public Frustum(in Frustum whole, Plane further)
    {
        const int SpareLane = 7;
        _X = whole._X.WithElement(SpareLane, further.Normal.X);
        _Y = whole._Y.WithElement(SpareLane, further.Normal.Y);
        _Z = whole._Z.WithElement(SpareLane, further.Normal.Z);
        _W = whole._W.WithElement(SpareLane, further.D);
    }

    /// <summary>False only when the box is certainly out of sight.</summary>
    public bool Touches(Bounds box)
    {
        var extents = box.Extents;
        var reach = Vector256.Abs(_X) * extents.X + Vector256.Abs(_Y) * extents.Y + Vector256.Abs(_Z) * extents.Z;
        return !Vector256.LessThanAny(DistancesTo(box.Center) + reach, Vector256<float>.Zero);
    }

    /// <summary>False only when the ball is certainly out of sight. Cheaper than <see cref="Touches"/>.</summary>
    public bool TouchesBall(Vector3 center, float radius) =>
        !Vector256.LessThanAny(DistancesTo(center), Vector256.Create(-radius));

    Vector256<float> DistancesTo(Vector3 point) => _X * point.X + _Y * point.Y + _Z * point.Z + _W;

    /// <summary>A far plane at infinity has no direction, and stays as it is.</summary>
    static Vector4 InMetres(Vector4 plane)
    {
        float length = plane.AsVector3().Length();
        return length > 0 ? plane / length : plane;
    }
}
