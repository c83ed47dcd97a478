namespace Zeph.Projectiles.Ballistic;

/// <summary>
/// A mortar throws every shell equally high, over any island, and the charge decides how far: all its shells fly equally long. The
/// charge follows from the barrel's direction, so every client knows it.
/// </summary>
public static class Lob
{
    /// <summary>The sine of the flattest shot, below which a barrel that is still rising would throw its shell off the map.</summary>
    const float MinSine = 0.5f;

    /// <summary>The direction in which a shell must leave to come down at this offset.</summary>
    /// <param name="climb">The upward part of its speed.</param>
    public static Vector3 DirectionOf(Vector3 way, float climb, float gravity) =>
        (way.WithY(0) / SecondsTo(way.Y, climb, gravity)).WithY(climb).Normalized();

    public static float SpeedAlong(Vector3 direction, float climb) => climb / Maths.AtLeast(direction.Y, MinSine);

    /// <summary>Seconds until a shell comes down at a height, or until it is at its highest if that height is out of reach.</summary>
    public static float SecondsTo(float height, float climb, float gravity) =>
        (climb + MathF.Sqrt(Maths.AtLeast(climb * climb - 2 * gravity * height, 0))) / gravity;
}
