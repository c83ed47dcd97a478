namespace TamberLib.Extensions;

/// <summary>Dates as the backend counts them.</summary>
public static class DateTimeUtils
{
    /// <summary>Whole seconds since 1970. The date is used as it is, whatever its time zone.</summary>
    public static long TotalSeconds(this DateTime date) => (date - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;
}
