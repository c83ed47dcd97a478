using Quill.UI.Notifications;

namespace Zeph.UI.Notifications;

/// <summary>The game's badges. A path has one provider: the first.</summary>
public sealed class BadgeNotificationsService : BadgeNotificationsServiceBase
{
    public override void RegisterProvider(BadgeNotificationProvider provider)
    {
        if (HasProvider(provider.Path))
            Log.Error("provider for path already exists " + provider.Path);
        else
            base.RegisterProvider(provider);
    }
}
