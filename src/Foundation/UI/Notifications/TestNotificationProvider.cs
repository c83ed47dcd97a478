using Quill.UI.Notifications;

namespace Zeph.UI.Notifications;

/// <summary>The least that a source of badges must have. Its count stays 0.</summary>
public sealed class TestNotificationProvider : BadgeNotificationProvider
{
    public override string Path => "Test/Test";
}
