using TamberLib;

namespace Zeph.UI.Timers;

public enum TimeDisplayStart { Day, Hour, Minute, Second }

/// <summary>Formats a time span with its largest units.</summary>
public static class TimeFormattingExtensions
{
    static readonly long[] _UnitSeconds = [TimeSpan.SecondsPerDay, TimeSpan.SecondsPerHour, TimeSpan.SecondsPerMinute, 1];
    static readonly string[] _MarkerKeys =
        ["Global/Timer/DaysShort", "Global/Timer/HoursShort", "Global/Timer/MinutesShort", "Global/Timer/SecondsShort"];

    /// <summary>Adds the short names of the units after their numbers.</summary>
    public static string FormatTime(
        this TimeSpan time, ILocalization localization, int displayedItems, TimeDisplayStart displayStart, TimeDisplayStart forceStart,
        string separator) =>
        time.FormatTime(displayedItems, displayStart, forceStart, Array.ConvertAll(_MarkerKeys, localization.Get), separator);

    /// <summary>Begins with the largest unit of which there is more than one, so a minute is still shown as 60 seconds.</summary>
    /// <param name="displayStart">The largest unit that may be used.</param>
    /// <param name="forceStart">A unit that is shown even if it is 0.</param>
    /// <param name="markers">The texts after days, hours, minutes and seconds; may be empty.</param>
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
            // A forced unit does not force the empty units after it: five seconds with forced hours are shown as "00:05".
            if (unit != forceStart && unit != TimeDisplayStart.Second && total < _UnitSeconds[(int)unit])
                continue;

            long count = Math.DivRem(left, _UnitSeconds[(int)unit], out left);
            string figures = unit == TimeDisplayStart.Day ? $"{count}" : $"{count:00}";
            parts.Add(figures + markers.ElementAtOrDefault((int)unit));
        }
        return string.Join(separator, parts);
    }
}
