using Quill.Services;
using Quill.Tasks;
using Quill.UI.Notifications;

namespace Zeph.UI.Notifications;

/// <summary>Adds a source of badges for as long as the current container lives.</summary>
public sealed class RegisterBadgeNotificationProvider<TProvider> : AutoCompletedTask, IUnloadableService
    where TProvider : BadgeNotificationProvider, new()
{
    [Dependency] readonly BadgeNotificationsService _BadgeNotifications = null!;
    [Dependency] readonly Container _Container = null!;

    readonly TProvider _Provider = new();

    public void Unload() => _BadgeNotifications.UnregisterProvider(_Provider);

    protected override void AutoCompletedRun()
    {
        _Container.Inject(_Provider);
        _Container.RegisterInstance(_Provider);
        _BadgeNotifications.RegisterProvider(_Provider);

        // The container unloads what it holds, so the path is free again at the next visit to the port.
        _Container.RegisterInstance(this);
    }
}
