namespace Zeph.UI.Notifications;

/// <summary>An example source of badges.</summary>
[NotBuilt]
public sealed class TestNotificationProvider;
