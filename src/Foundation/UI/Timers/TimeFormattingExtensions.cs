using TamberLib;

namespace Zeph.UI.Timers;

public enum TimeDisplayStart { Day, Hour, Minute, Second }

/// <summary>Writes a span of time as its few largest units.</summary>
public static class TimeFormattingExtensions
{
    static readonly long[] _UnitSeconds = [TimeSpan.SecondsPerDay, TimeSpan.SecondsPerHour, TimeSpan.SecondsPerMinute, 1];
    static readonly string[] _MarkerKeys =
        ["Global/Timer/DaysShort", "Global/Timer/HoursShort", "Global/Timer/MinutesShort", "Global/Timer/SecondsShort"];

    /// <summary>With the short names of the units behind their figures.</summary>
    public static string FormatTime(
        this TimeSpan time, ILocalization localization, int displayedItems, TimeDisplayStart displayStart, TimeDisplayStart forceStart,
        string separator) =>
        time.FormatTime(displayedItems, displayStart, forceStart, Array.ConvertAll(_MarkerKeys, localization.Get), separator);

    /// <summary>Begins with the largest unit of which there is more than one, so a minute still reads as 60 seconds.</summary>
    /// <param name="displayStart">The largest unit that may be used.</param>
    /// <param name="forceStart">A unit that is shown even when there is none of it.</param>
    /// <param name="markers">What stands behind days, hours, minutes and seconds; empty for nothing.</param>
    public static string FormatTime(
        this TimeSpan time, int displayedItems, TimeDisplayStart displayStart, TimeDisplayStart forceStart, string[] markers,
        string separator)
    {
        long total = Math.Max((long)time.TotalSeconds, 0);
        long left = total;
        var unit = displayStart;
        while (unit < TimeDisplayStart.Second && unit != forceStart && left <= _UnitSeconds[(int)unit])
            unit++;

        List<string> parts = [];
        for (; unit <= TimeDisplayStart.Second && parts.Count < displayedItems; unit++)
        {
            // A forced unit does not bring the empty ones behind it along: five seconds with forced hours read "00:05".
            if (unit != forceStart && unit != TimeDisplayStart.Second && total < _UnitSeconds[(int)unit])
                continue;

            long count = Math.DivRem(left, _UnitSeconds[(int)unit], out left);
            string figures = unit == TimeDisplayStart.Day ? $"{count}" : $"{count:00}";
            parts.Add(figures + markers.ElementAtOrDefault((int)unit));
        }
        return string.Join(separator, parts);
    }
}
