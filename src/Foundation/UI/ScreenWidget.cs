using Quill.Signals;
using TamberLib;
using Vantor.Interface;

namespace Zeph.UI;

/// <summary>
/// A piece of a screen that talks to services: the base of panels and windows. It subscribes through its own methods, and so cannot
/// forget to unsubscribe.
/// </summary>
public abstract class ScreenWidget : Widget
{
    readonly List<Action> _Releases = [];
    Container? _Services;

    Container Services => _Services ?? throw new InvalidOperationException($"{this} subscribes before it is connected.");

    /// <summary>
    /// Injects its dependencies. The services for panels and windows call this; other widgets must call it when they are created.
    /// </summary>
    public void Connect()
    {
        Disconnect();
        _Services = ContainerHolder.Container;
        _Services.Inject(this);
        OnConnected();
    }

    /// <summary>Ends all of its subscriptions.</summary>
    public void Disconnect()
    {
        foreach (var release in _Releases)
            release();
        _Releases.Clear();
    }

    /// <summary>Override this to subscribe to signals.</summary>
    protected virtual void OnConnected() { }

    protected void Listen<TSignal>(Action<TSignal> handler)
    {
        var bus = Services.Require<SignalBus>();
        bus.Subscribe(handler, this);
        UntilDisconnected(() => bus.UnSubscribeFromAll(this));
    }

    /// <summary>Calls back when the player has chosen another language, for texts that no label updates automatically.</summary>
    protected void FollowLanguage(Action handler)
    {
        var localization = Services.Require<ILocalization>();
        localization.OnChangeLocale += handler;
        UntilDisconnected(() => localization.OnChangeLocale -= handler);
    }

    /// <summary>For any other subscription: takes the action that ends it.</summary>
    protected void UntilDisconnected(Action release) => _Releases.Add(release);

    protected override void OnDestroyed() => Disconnect();
}
