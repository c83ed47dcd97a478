using Quill.UI.Notifications;

namespace Zeph.UI.Notifications;

/// <summary>The game's badges.</summary>
[NotBuilt]
public sealed class BadgeNotificationsService : BadgeNotificationsServiceBase;
