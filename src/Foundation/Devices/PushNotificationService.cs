namespace Quill.Devices;

/// <summary>A message that is to reach the player outside the game, at a time in UTC.</summary>
public sealed record ScheduledPushNotification(string Type, string Text, DateTime FireTime);

/// <summary>Keeps the list of messages that would call the player back. The desktop shows none of them.</summary>
public class PushNotificationService
{
    readonly List<ScheduledPushNotification> _Scheduled = [];

    public IReadOnlyList<ScheduledPushNotification> Scheduled => _Scheduled;

    /// <summary>A time that has passed schedules nothing, not even the repeats, each of which counts from that time.</summary>
    public void ScheduleNotification(string type, string text, DateTime fireTime, params IEnumerable<TimeSpan> repeats)
    {
        if (fireTime <= Clock.Current.UtcNow)
            return;
        foreach (var later in repeats.Prepend(TimeSpan.Zero))
            _Scheduled.Add(new ScheduledPushNotification(type, text, fireTime + later));
    }

    public void CancelNotification(string type) => _Scheduled.RemoveAll(notification => notification.Type == type);
}
