using TamberLib;

namespace Zeph.Localization;

/// <summary>Formats times as a chat shows them.</summary>
public static class DateTimeExtension
{
    /// <summary>Words for the first hour, then the local time of day, and words again after a day.</summary>
    public static string ToElapsedTime(this DateTime utcTime, ILocalization localization) => (Clock.Current.UtcNow - utcTime) switch
    {
        { TotalMinutes: < 1 } => localization.Get(Constants.MenuStringKeys.JustNow),
        { TotalHours: < 1, Minutes: var minutes } => localization.Format(Constants.MenuStringKeys.MinutesAgo, minutes),
        { TotalDays: < 1 } => $"{DateTime.SpecifyKind(utcTime, DateTimeKind.Utc).ToLocalTime():HH:mm}",
        _ => localization.Get(Constants.MenuStringKeys.MoreThanDay),
    };
}
