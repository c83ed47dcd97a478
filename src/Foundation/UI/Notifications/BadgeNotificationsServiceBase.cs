namespace Quill.UI.Notifications;

/// <summary>Counts what is new behind each button.</summary>
[NotBuilt]
public class BadgeNotificationsServiceBase;
