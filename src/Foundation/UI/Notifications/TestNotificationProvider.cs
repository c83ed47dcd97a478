using Quill.UI.Notifications;

namespace Zeph.UI.Notifications;

/// <summary>The minimum that a provider of badges needs. Its count is always 0.</summary>
public sealed class TestNotificationProvider : BadgeNotificationProvider
{
    public override string Path => "Test/Test";
}
