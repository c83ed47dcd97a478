/*
 * Turns durations into text in two styles, fields joined by colons and numbers with unit names.
 * Each longer colon format puts one more field before the result of a shorter one. The unit
 * formats let GetMaxTimeSpanComponentIndex choose an entry of _TimeSpanComponents and read values
 * and names from there.
 */
namespace Quill.Toolbox;

// The forms in which the player sees durations.
public static partial class VantorUtils
{
    public const int SecondsInMinute = 60;

    /// <summary>
    /// Ordered from small to large, because positions here are the indexes that callers get.
    /// Milliseconds hold index 0, so that seconds are 1.
    /// </summary>
    static readonly (Func<TimeSpan, int> Value, string ShortName, string FullName)[] _TimeSpanComponents =
    [
        (span => span.Milliseconds, "", ""),
        (span => span.Seconds, "s", "seconds"),
        (span => span.Minutes, "m", "minutes"),
        (span => span.Hours, "h", "hours"),
        (span => span.Days, "d", "days"),
    ];

    public static DateTime UnixTime => DateTime.UnixEpoch;

    /// <summary>Includes all minutes: 3725 s is "62:05".</summary>
    [UnusedByGame(Instead = "TimeFormattingExtensions.FormatTime")]
    public static string GetFormattedTimeMMSS(float seconds) =>
        $"{Maths.FloorToInt(seconds / SecondsInMinute):D2}:{Maths.FloorToInt(seconds % SecondsInMinute):D2}";

    /// <summary>Includes hundredths: 65.25 s is "01:05:25".</summary>
    [UnusedByGame(Instead = "TimeFormattingExtensions.FormatTime")]
    public static string GetFormattedTimeMMSSmm(float seconds) =>
        $"{GetFormattedTimeMMSS(seconds)}:{Maths.FloorToInt((seconds - MathF.Floor(seconds)) * 100):D2}";

    /// <summary>Hours and days are dropped.</summary>
    [UnusedByGame(Instead = "TimeFormattingExtensions.FormatTime")]
    public static string GetFormattedTimeMMSS(this TimeSpan span) => $"{span.Minutes:D2}:{span.Seconds:D2}";

    /// <summary>
    /// Whole days are dropped: 26 hours give "02:00:00".
    /// </summary>
    [UnusedByGame(Instead = "TimeFormattingExtensions.FormatTime")]
    public static string GetFormattedTimeHHMMSS(this TimeSpan span) => $"{span.Hours:D2}:{span.GetFormattedTimeMMSS()}";

    [UnusedByGame(Instead = "TimeFormattingExtensions.FormatTime")]
    public static string GetFormattedTimeDDHHMMSS(this TimeSpan span) => $"{span.Days:D2}:{span.GetFormattedTimeHHMMSS()}";

    /// <summary>The largest unit that the span has: 1 for seconds up to 4 for days.</summary>
    [UnusedByGame(Instead = "TimeFormattingExtensions.FormatTime")]
    public static int GetMaxTimeSpanComponentIndex(this TimeSpan span)
    {
        // From zero to just under a second no named unit has a value, so seconds are chosen and
        // the text is "0 seconds".
        if (Math.Floor(span.TotalSeconds) == 0)
            return 1;

        // The values are parts, not totals: 90 minutes have Hours 1 and Minutes 30, so hours win
        // with index 3.
        var largest = Array.FindLastIndex(_TimeSpanComponents, component => component.Value(span) != 0);
        return largest > 0 ? largest : _TimeSpanComponents.Length - 1;
    }

    /// <summary>Only the largest unit: "2 hours".</summary>
    [UnusedByGame(Instead = "TimeFormattingExtensions.FormatTime")]
    public static string GetFormattedMaxTimeComponent(this TimeSpan span)
    {
        var component = _TimeSpanComponents[span.GetMaxTimeSpanComponentIndex()];
        // Parts of a negative span are negative too; the sign is not shown.
        return $"{Math.Abs(component.Value(span))} {component.FullName}";
    }

    /// <summary>The given number of units, starting with the largest: "1d 2h".</summary>
    [UnusedByGame(Instead = "TimeFormattingExtensions.FormatTime")]
    public static string GetFormattedTimeComponents(this TimeSpan span, int count)
    {
        // Starting at 1 leaves milliseconds out. Zero units in between still count: one day and
        // five minutes with a count of 3 give "1d 0h 5m". Fewer units appear when seconds are
        // reached first.
        var shown = Enumerable.Range(1, span.GetMaxTimeSpanComponentIndex()).Reverse().Take(count)
            .Select(index => _TimeSpanComponents[index]);
        return string.Join(' ', shown.Select(component => $"{Math.Abs(component.Value(span))}{component.ShortName}"));
    }
}
