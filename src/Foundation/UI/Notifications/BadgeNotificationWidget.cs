/*
 * Links a badge to the notification service, which calls Refresh with the sum for its path.
 * Initialize injects the service and registers the widget, on the first frame unless a subclass
 * turns that off; DeInitialize undoes the registration. The widget stays registered while its
 * object is inactive, so a later count above zero can activate it again.
 */
using Vantor.Interface;

namespace Quill.UI.Notifications;

/// <summary>A badge for a path: its object is active while there is something new under the path.</summary>
public abstract class BadgeNotificationWidget : Widget, IBadgeNotificationView
{
    public const string NullPath = "##UNSET##";

    [Dependency] readonly BadgeNotificationsServiceBase _BadgeNotifications = null!;

    public string Path
    {
        get;
        set
        {
            field = value;
            // Before Initialize there is no service to tell; the path is just stored, and
            // registration reads it.
            if (Initialized)
                _BadgeNotifications.WidgetUpdated(this);
        }
    } = NullPath;

    public bool Initialized { get; private set; }

    protected virtual bool InitializeOnAwake => true;

    public void Initialize()
    {
        if (Initialized)
            return;
        ContainerHolder.Container.Inject(this);
        Initialized = true;
        _BadgeNotifications.RegisterWidget(this);
    }

    public void DeInitialize()
    {
        // Destruction also comes here for a widget that was never initialized and has no service.
        if (Initialized)
            _BadgeNotifications.UnregisterWidget(this);
        Initialized = false;
    }

    public void Refresh(int count, bool initialUpdate) => UpdateVisual(count > 0, count, initialUpdate);

    protected virtual void UpdateVisual(bool visible, int count, bool initialUpdate)
    {
        Object.Get<Badge>()?.Count = count;
        Object.Active = visible;
    }

    protected override void OnFirstFrame()
    {
        if (InitializeOnAwake)
            Initialize();
    }

    protected override void OnDestroyed() => DeInitialize();
}

/// <summary>The badge for any path: <c>tab.Badge().Add(new DefaultBadgeNotificationWidget { Path = "Shop" })</c>.</summary>
public sealed class DefaultBadgeNotificationWidget : BadgeNotificationWidget;
