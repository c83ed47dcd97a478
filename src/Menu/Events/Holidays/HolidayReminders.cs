using Quill.Devices;
using TamberLib;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Remote.Backend;
using static Zeph.Localization.Constants.PushNotifications;

namespace Zeph.Events.Holidays;

/// <summary>The notifications that call the player back when a holiday begins, while it runs and before it ends.</summary>
public sealed class HolidayReminders
{
    public const string HolidayEventStartPushKey = "HolidayEventStartPushNotification";
    public const string HolidayEventEndPushKey = "HolidayEventEndPushNotification";
    public const string HolidayEventLifetimePushKey = "HolidayEventLifetimePushNotification";

    /// <summary>In the last days of an event, only the notifications about its end are sent.</summary>
    const int QuietDays = 5;

    static readonly TimeSpan _Interval = TimeSpan.FromDays(3);
    static readonly TimeSpan[] _BeforeEnd = [TimeSpan.FromDays(1), TimeSpan.FromDays(3)];

    [Dependency] readonly List<HolidayEventDef> _HolidayEventDefs = null!;
    [Dependency] readonly PushNotificationService _PushNotificationService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    public void Schedule(HolidayEventDef? current, bool isCompleted)
    {
        var now = _SharedTime.Now;
        _PushNotificationService.CancelNotification(HolidayEventStartPushKey);
        _PushNotificationService.CancelNotification(HolidayEventLifetimePushKey);
        _PushNotificationService.CancelNotification(HolidayEventEndPushKey);

        if (First(def => def.StartTime > now) is { } next)
        {
            _PushNotificationService.ScheduleNotification(
                HolidayEventStartPushKey, _Localization.Get(HolidayEventStartDescription), next.StartTime);
        }

        if ((current is null || !isCompleted) && First(def => QuietFrom(def) > now) is { } reminded)
            ScheduleLifetime(reminded, now);
        if (current is null)
            return;
        foreach (var before in _BeforeEnd)
        {
            _PushNotificationService.ScheduleNotification(
                HolidayEventEndPushKey, _Localization.Get(HolidayEventEndDescription), current.EndTime - before);
        }
    }

    static DateTime QuietFrom(HolidayEventDef def) => def.StartTime.AddDays(Math.Max(0, def.DurationInDays - QuietDays));

    HolidayEventDef? First(Func<HolidayEventDef, bool> matches) => _HolidayEventDefs.Where(matches).MinBy(def => def.StartTimeTicks);

    void ScheduleLifetime(HolidayEventDef def, DateTime now)
    {
        var quietFrom = QuietFrom(def);
        var first = def.StartTime;
        while (first < quietFrom)
        {
            first += _Interval;
            if (first > now)
                break;
        }

        List<TimeSpan> repeats = [];
        for (var later = _Interval; first + later < quietFrom; later += _Interval)
            repeats.Add(later);
        _PushNotificationService.ScheduleNotification(
            HolidayEventLifetimePushKey, _Localization.Get(HolidayEventLifetimeDescription), first, repeats);
    }
}
