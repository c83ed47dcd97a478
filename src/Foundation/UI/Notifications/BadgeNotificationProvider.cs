using Quill.Settings;

namespace Quill.UI.Notifications;

/// <summary>Counts one kind of new things, under a path like "Shop/AvailableItem".</summary>
public abstract class BadgeNotificationProvider
{
    public abstract string Path { get; }
    public IReadonlyReactiveProperty<int> ReadonlyValue => Value;

    protected ReactiveProperty<int> Value { get; } = new();

    public virtual void OnRegistered() { }

    /// <summary>Runs right after <see cref="OnRegistered"/>.</summary>
    public virtual void SetupInitialValue() { }

    public virtual void OnUnregistered() { }
}

/// <summary>Shows the sum of all providers whose paths begin with its own.</summary>
public interface IBadgeNotificationView
{
    string Path { get; }

    void Refresh(int count, bool initialUpdate);
}
