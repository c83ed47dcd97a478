namespace Quill.Extensions;

/// <summary>Arithmetic on 32-bit millisecond timestamps, which wrap around.</summary>
public static class TimestampExtensions
{
    /// <summary>
    /// Negative when <paramref name="next"/> is earlier. Across the wrap the result is one too small, as peers calculate it too.
    /// </summary>
    public static int TimeStampsDelta(this int last, int next) => unchecked(next - last - (Wrapped(last, next) ? 1 : 0));

    /// <summary>The time between two timestamps, in either order.</summary>
    public static int TimeStampsAbsIncrement(this int last, int next)
    {
        var delta = TimeStampsDelta(last, next);
        return delta >= 0 || Wrapped(last, next) ? delta : unchecked(-delta);
    }

    [UnusedByGame]
    public static int CalculateNextTimeStamp(this int timestamp, int delta) => unchecked(timestamp + delta);

    static bool Wrapped(int last, int next) => last > 0 && next < 0;
}
