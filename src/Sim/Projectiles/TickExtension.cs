namespace Zeph.Projectiles;

/// <summary>Projectile time is counted in ticks of one millisecond.</summary>
public static class TickExtension
{
    public static float TicksToSeconds(this int ticks) => ticks / 1000f;

    /// <summary>Rounds towards zero; a number that is out of range, such as infinity, gives the lowest one.</summary>
    public static int SecondsToTicks(this float seconds)
    {
        float ticks = seconds * 1000;
        return MathF.Abs(ticks) < int.MaxValue ? (int)ticks : int.MinValue;
    }
}
