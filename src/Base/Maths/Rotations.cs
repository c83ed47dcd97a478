namespace Vantor;

/// <summary>Rotations in degrees. In <c>a * b</c>, <c>b</c> is applied first. A positive rotation about y turns +z towards +x.</summary>
public static class Rotations
{
    const float Tiny = 1e-5f;

    /// <summary>Applies z, then x, then y.</summary>
    public static Quaternion Euler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(y * Maths.ToRadians, x * Maths.ToRadians, z * Maths.ToRadians);

    public static Quaternion Euler(Vector3 angles) => Euler(angles.X, angles.Y, angles.Z);

    /// <summary>The angles for <see cref="Euler(Vector3)"/>, each in [0, 360).</summary>
    public static Vector3 ToEuler(this Quaternion rotation)
    {
        Vector3 forward = rotation.Forward(), right = rotation.Right();
        float level = forward.XZ().Length();
        float pitch = MathF.Atan2(-forward.Y, level);

        // Looking straight up or down, yaw and roll turn about the same axis, so all of the rotation counts as yaw.
        bool upright = level < 1e-4f;
        float yaw = upright ? MathF.Atan2(-right.Z, right.X) : MathF.Atan2(forward.X, forward.Z);
        float roll = upright ? 0 : MathF.Atan2(right.Y, rotation.Up().Y);
        return new Vector3(Wrapped(pitch), Wrapped(yaw), Wrapped(roll));

        static float Wrapped(float radians) => Maths.Repeat(radians * Maths.ToDegrees, 360);
    }

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        var unit = axis.Normalized();
        return unit == Vector3.Zero ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(unit, degrees * Maths.ToRadians);
    }

    /// <summary>Turns +z to the direction, without any roll. A zero direction gives no rotation.</summary>
    public static Quaternion Look(Vector3 direction)
    {
        float length = direction.Length(), level = direction.XZ().Length();
        if (length <= Tiny || level <= Tiny * length)
            return FromTo(Vectors.Forward, direction);

        // Sine and cosine of half the yaw and half the pitch. Of two equal fractions, the one that keeps its precision is used. All are too
        // long by the same factors, which the normalization at the end removes.
        var yaw = direction.Z > 0 ? new Vector2(direction.X, level + direction.Z) : new Vector2(level - direction.Z, direction.X);
        var pitch = new Vector2(-direction.Y, length + level);
        return Quaternion.Normalize(new Quaternion(yaw.Y * pitch.X, yaw.X * pitch.Y, -yaw.X * pitch.X, yaw.Y * pitch.Y));
    }

    /// <summary>Turns +z to the direction, with +y as close as possible to <paramref name="up"/>.</summary>
    public static Quaternion Look(Vector3 direction, Vector3 up)
    {
        var z = direction.Normalized();
        var x = Vector3.Cross(up.Normalized(), z).Normalized();
        if (x == Vector3.Zero)
            return FromTo(Vectors.Forward, z);
        var y = Vector3.Cross(z, x);
        var axes = new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(axes));
    }

    /// <summary>The shortest rotation from one direction to another; none when one of them is zero.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = from.Normalized();
        to = to.Normalized();
        if (from == Vector3.Zero || to == Vector3.Zero)
            return Quaternion.Identity;
        float cosine = Vector3.Dot(from, to);
        return cosine < -0.999999f
            ? new Quaternion(from.Perpendicular(), 0)
            : Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1 + cosine));
    }

    /// <summary>Takes the shorter way and is limited to the ends.</summary>
    public static Quaternion Slerp(Quaternion from, Quaternion to, float share) =>
        Quaternion.Normalize(Quaternion.Slerp(from, to, Maths.Clamp01(share)));

    /// <summary>The angle of the shortest rotation between the two, in degrees.</summary>
    [UnusedByGame]
    public static float Angle(Quaternion a, Quaternion b)
    {
        var turn = a.Inverse() * b;
        return 2 * MathF.Atan2(new Vector3(turn.X, turn.Y, turn.Z).Length(), MathF.Abs(turn.W)) * Maths.ToDegrees;
    }

    public static Quaternion Inverse(this Quaternion rotation) => Quaternion.Conjugate(rotation);
    public static Vector3 Rotate(this Quaternion rotation, Vector3 vector) => Vector3.Transform(vector, rotation);
    public static Vector3 Right(this Quaternion rotation) => rotation.Rotate(Vectors.Right);
    public static Vector3 Up(this Quaternion rotation) => rotation.Rotate(Vectors.Up);
    public static Vector3 Forward(this Quaternion rotation) => rotation.Rotate(Vectors.Forward);

    /// <summary>The matrix that scales, then turns, then moves.</summary>
    public static Matrix4x4 Matrix(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var matrix = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation);
        matrix.Translation = position;
        return matrix;
    }
}
