namespace TamberLib.Formatting;

/// <summary>Formats countdowns.</summary>
public static class FormatTime
{
    /// <summary>Includes all hours, as in "26:05:03".</summary>
    public static string Format(TimeSpan span) => $"{(int)span.TotalHours:D1}:{span.Minutes:D2}:{span.Seconds:D2}";

    /// <summary>From one day on the long format gets days and hours; below, the short one gets hours, minutes and seconds.</summary>
    [UnusedByGame]
    public static string FormatAuto(TimeSpan remaining, string shortFormat, string longFormat) => remaining.TotalDays >= 1
        ? string.Format(longFormat, remaining.Days, remaining.Hours)
        : string.Format(shortFormat, remaining.Hours, remaining.Minutes, remaining.Seconds);
}
