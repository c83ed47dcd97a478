using System.Globalization;

namespace Zeph.Toolbox;

/// <summary>Numbers as a battle shows them.</summary>
public static class FloatExtensions
{
    /// <summary>Displayed metres for one unit of the world.</summary>
    public const float MetersInUnit = 20;

    /// <summary>One decimal above 10, else two.</summary>
    public static string ToBattleText(this float value) => value.ToString(value > 10 ? "F1" : "F2", CultureInfo.InvariantCulture);

    /// <summary>A distance of the world in displayed kilometres.</summary>
    public static float GetDistance(this float distance) => distance * MetersInUnit / 1000;

    /// <summary>Between two unit directions along the great circle, and beyond them for shares outside 0 to 1.</summary>
    public static Vector3 Slerp(Vector3 start, Vector3 end, float percent)
    {
        var dot = Maths.Clamp(Vector3.Dot(start, end), -1, 1);
        var (sin, cos) = MathF.SinCos((float)Math.Acos(dot) * percent);
        var across = (end - start * dot).Normalized();
        return start * cos + (across == Vector3.Zero ? start.Perpendicular() : across) * sin;
    }
}
