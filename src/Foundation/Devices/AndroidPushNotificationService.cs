using MessagePack;
using Quill.Devices;
using Quill.Services;
using Quill.Settings;
using Vantor.Devices;

namespace Zeph.Devices;

[MessagePackObject]
public sealed record PushNotificationsSavedData([property: Key(0)] List<ScheduledPushNotification?>? ScheduledPushNotifications);

/// <summary>Passes the messages to a device that can show them. On a desktop they only stay in a list, and nothing is written.</summary>
public sealed class AndroidPushNotificationService : PushNotificationService, ILoadableService
{
    public const string SavedDataName = nameof(PushNotificationsSavedData);

    [Dependency] readonly IStorage _Storage = null!;

    /// <summary>
    /// A message from the previous run has reached the player. Passes its time, its type, and whether it opened the game.
    /// </summary>
    public event Action<DateTime, string?, bool>? PushStatusUpdate;

    static IPushMessages Messages => App.Current.Device.PushMessages;

    /// <summary>Messages scheduled by the last run are withdrawn, since every feature schedules them again.</summary>
    public void Load()
    {
        if (!Messages.CanSend)
            return;
        var earlier = _Storage.LoadData<PushNotificationsSavedData?>(SavedDataName, null)?.ScheduledPushNotifications ?? [];
        foreach (var notification in earlier)
        {
            if (notification?.Id is not { } id || id == ScheduledPushNotification.NoId)
                continue;
            var status = Messages.StatusOf(id);
            var fireTime = new DateTime(Math.Clamp(notification.FireTicks, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc);
            if (status != PushStatus.Waiting)
                PushStatusUpdate?.Invoke(fireTime, notification.Type, status == PushStatus.Opened);
            Messages.Cancel(id);
        }

        Save();
    }

    protected override string SendNotificationPlatform(string text, DateTime fireTime) =>
        Messages.CanSend ? Messages.Schedule(text, fireTime) : ScheduledPushNotification.NoId;

    protected override void CancelNotificationOnPlatform(ScheduledPushNotification notification)
    {
        if (notification.Id is { } id and not ScheduledPushNotification.NoId)
            Messages.Cancel(id);
    }

    protected override void Save()
    {
        if (Messages.CanSend)
            _Storage.SaveData(SavedDataName, new PushNotificationsSavedData([.. Scheduled]));
    }
}
