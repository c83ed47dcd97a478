using System.Globalization;

namespace Zeph.Toolbox;

/// <summary>Formats numbers for battles.</summary>
public static class FloatExtensions
{
    /// <summary>The displayed metres per world unit.</summary>
    public const float MetersInUnit = 20;

    /// <summary>One decimal above 10, otherwise two.</summary>
    [UnusedByGame]
    public static string ToBattleText(this float value) => value.ToString(value > 10 ? "F1" : "F2", CultureInfo.InvariantCulture);

    /// <summary>Converts a distance in the world to displayed kilometres.</summary>
    public static float GetDistance(this float distance) => distance * MetersInUnit / 1000;

    /// <summary>Interpolates between two unit directions along the great circle, and beyond them for shares outside 0 to 1.</summary>
    [UnusedByGame]
    public static Vector3 Slerp(Vector3 start, Vector3 end, float percent)
    {
        var dot = Maths.Clamp(Vector3.Dot(start, end), -1, 1);
        var (sin, cos) = MathF.SinCos((float)Math.Acos(dot) * percent);
        var across = (end - start * dot).Normalized();
        return start * cos + (across == Vector3.Zero ? start.Perpendicular() : across) * sin;
    }
}
