namespace Zeph.UI.Notifications;

/// <summary>Turns signals into toasts.</summary>
[NotBuilt]
public sealed class GlobalNotificationService;
