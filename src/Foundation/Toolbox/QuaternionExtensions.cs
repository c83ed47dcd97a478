namespace Zeph.Toolbox;

/// <summary>Rotations as the angles used by the battle's protocol.</summary>
public static class QuaternionExtensions
{
    /// <summary>Pitch, yaw and roll from 0 to 360, in DEGREES despite the name; within 2.6 degrees of a pole there is no roll.</summary>
    public static Vector3 ToEulerRad(this Quaternion rotation)
    {
        float x = rotation.X, y = rotation.Y, z = rotation.Z, w = rotation.W;
        var test = x * w - y * z;
        if (MathF.Abs(test) > 0.4995f * rotation.LengthSquared())
            return NormalizeAngles(new Vector3(90, 2 * Degrees(Math.Atan2(y, x)), 0) * Maths.Sign(test));

        return NormalizeAngles(new Vector3(
            Degrees(Math.Asin(2 * test)),
            Degrees(Math.Atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
            Degrees(Math.Atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))));

        static float Degrees(double radians) => (float)radians * Maths.ToDegrees;
    }

    public static Vector3 NormalizeAngles(Vector3 angles) =>
        new(NormalizeAngle(angles.X), NormalizeAngle(angles.Y), NormalizeAngle(angles.Z));

    /// <summary>From 0 to 360; positive whole turns remain 360.</summary>
    public static float NormalizeAngle(float angle)
    {
        var rest = angle % 360;
        return rest < 0 || (rest == 0 && angle > 0) ? rest + 360 : MathF.Abs(rest);
    }

    /// <summary>The shortest rotation between two directions. For opposite ones, half a turn about some perpendicular axis.</summary>
    [UnusedByGame]
    public static Quaternion FromToRotation(Vector3 from, Vector3 to) => Rotations.FromTo(from, to);
}
