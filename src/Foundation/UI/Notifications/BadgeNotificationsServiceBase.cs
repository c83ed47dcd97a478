/*
 * Holds one entry per provider path and the list of views. A view's number is not stored: whenever
 * a provider changes or leaves, the views whose path is a prefix of the provider's are found and
 * their sums computed anew.
 */
namespace Quill.UI.Notifications;

/// <summary>Connects the providers that count new things to the badges that show them.</summary>
public class BadgeNotificationsServiceBase
{
    /// <summary>
    /// The handler is stored because unsubscribing needs the same delegate that was subscribed.
    /// </summary>
    readonly Dictionary<string, (BadgeNotificationProvider Provider, Action<int> OnChange)> _Providers = [];
    readonly List<IBadgeNotificationView> _Widgets = [];

    public virtual void RegisterProvider(BadgeNotificationProvider provider)
    {
        Action<int> onChange = _ => RefreshAbove(provider.Path);
        provider.ReadonlyValue.OnChange += onChange;
        // Entered before the provider's own set-up, so that a value set there is already part of
        // the sums.
        _Providers.Add(provider.Path, (provider, onChange));
        provider.OnRegistered();
        provider.SetupInitialValue();
    }

    /// <summary>A provider that was refused or already removed is ignored.</summary>
    public void UnregisterProvider(BadgeNotificationProvider provider)
    {
        if (!_Providers.TryGetValue(provider.Path, out var entry) || entry.Provider != provider)
            return;
        _Providers.Remove(provider.Path);
        provider.ReadonlyValue.OnChange -= entry.OnChange;
        provider.OnUnregistered();
        // Comes after the removal, so the sums no longer include this provider.
        RefreshAbove(provider.Path);
    }

    public void RegisterWidget(IBadgeNotificationView view)
    {
        _Widgets.Add(view);
        view.Refresh(CountOf(view.Path), initialUpdate: true);
    }

    public void UnregisterWidget(IBadgeNotificationView view) => _Widgets.Remove(view);

    /// <summary>For a widget whose path has changed.</summary>
    public void WidgetUpdated(IBadgeNotificationView view) => view.Refresh(CountOf(view.Path), initialUpdate: false);

    protected bool HasProvider(string path) => _Providers.ContainsKey(path);

    /// <summary>
    /// Compares plain text with case, not path segments: "Shop" covers "Shop/AvailableItem" and
    /// would also cover "Shopping".
    /// </summary>
    static bool Covers(string widgetPath, string providerPath) => providerPath.StartsWith(widgetPath, StringComparison.Ordinal);

    /// <summary>
    /// With 2 under "Shop/A" and 3 under "Shop/B", "Shop" gives 5 and "Shop/A" gives 2; no match
    /// gives 0.
    /// </summary>
    int CountOf(string path) => _Providers.Where(each => Covers(path, each.Key)).Sum(each => each.Value.Provider.ReadonlyValue.Value);

    /// <summary>
    /// FindAll returns a new list, so a view may register or unregister others while it refreshes.
    /// </summary>
    void RefreshAbove(string providerPath) => _Widgets.FindAll(view => Covers(view.Path, providerPath)).ForEach(WidgetUpdated);
}
