using Zeph.Toolbox;

namespace Zeph.Items;

/// <summary>The world is small; the screen shows the numbers of real ships.</summary>
public static class ShownUnits
{
    public const float KnotsPerUnit = 14, FeetPerMetre = 3.28084f;

    const float HullMetresPerUnit = 7;

    public static float Knots(float speed) => speed * KnotsPerUnit;

    /// <summary>Hulls are built to a larger scale than the distances between them.</summary>
    public static float HullMetres(float length) => length * HullMetresPerUnit;

    public static float Metres(float length) => length * FloatExtensions.MetersInUnit;
}
