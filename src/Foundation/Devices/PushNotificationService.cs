using MessagePack;

namespace Quill.Devices;

/// <summary>A message that is to reach the player outside the game, at a time in UTC.</summary>
[MessagePackObject]
public sealed record ScheduledPushNotification(
    [property: Key(0)] string? Id, [property: Key(1)] string? Type, [property: Key(2)] long FireTicks)
{
    /// <summary>The id of a message that no device has taken.</summary>
    public const string NoId = "-1";
}

/// <summary>
/// Schedules the messages that call the player back to the game, and keeps a list of them so that they can be withdrawn by type.
/// </summary>
public abstract class PushNotificationService
{
    readonly List<ScheduledPushNotification> _Scheduled = [];

    public IReadOnlyList<ScheduledPushNotification> Scheduled => _Scheduled;

    /// <summary>A time in the past schedules nothing, not even the repeats, each of which is relative to that time.</summary>
    public void ScheduleNotification(string type, string text, DateTime fireTime, params IEnumerable<TimeSpan> repeats)
    {
        if (fireTime <= Clock.Current.UtcNow)
            return;
        foreach (var time in repeats.Select(later => fireTime + later).Prepend(fireTime))
            _Scheduled.Add(new ScheduledPushNotification(SendNotificationPlatform(text, time), type, time.Ticks));
        Save();
    }

    public void CancelNotification(string type)
    {
        _Scheduled.FindAll(notification => notification.Type == type).ForEach(CancelNotificationOnPlatform);
        _Scheduled.RemoveAll(notification => notification.Type == type);
        Save();
    }

    /// <summary>Returns the device's id for the message.</summary>
    protected abstract string SendNotificationPlatform(string text, DateTime fireTime);

    protected abstract void CancelNotificationOnPlatform(ScheduledPushNotification notification);

    protected abstract void Save();
}
