namespace Zeph.UI.Notifications;

/// <summary>Where toasts appear.</summary>
[NotBuilt]
public sealed class NotificationScreen : Component
{
    [Template("Prefabs/UI/Notifications/NotificationCanvas")]
    static SceneObject Build() => new SceneObject("NotificationCanvas").Add(new NotificationScreen()).Object;
}
