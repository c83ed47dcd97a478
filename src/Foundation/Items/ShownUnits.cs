using Zeph.Toolbox;

namespace Zeph.Items;

/// <summary>The world is small; the screen gives a ship the figures of a real one.</summary>
public static class ShownUnits
{
    const float KnotsPerUnit = 14;

    public static float Knots(float speed) => speed * KnotsPerUnit;

    public static float Metres(float length) => length * FloatExtensions.MetersInUnit;
}
