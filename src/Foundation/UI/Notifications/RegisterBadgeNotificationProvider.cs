using Zeph.Hosting;

namespace Zeph.UI.Notifications;

/// <summary>Adds a source of badges.</summary>
[NotBuilt]
public sealed class RegisterBadgeNotificationProvider<TProvider> : NotBuiltTask;
