using Quill.Services;
using Quill.Signals;
using Zeph.UI;

namespace Zeph.Hud.Hiding;

/// <summary>Knows whether the player has hidden the interface. A battle, and watching one, begin with it shown.</summary>
public sealed class GameHideUIService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    object _ObserverEnterSubscription = null!;

    public bool IsHidded { get; private set; }

    public void Load()
    {
        Show();
        _SignalBus.Subscribe<HideInterfaceSignal>(signal => IsHidded = signal.IsHidden, this);
        _ObserverEnterSubscription = _UIPanelService.AddCallbackToState<ObserverUIState>(UIPanelService.CallbackType.Enter, Show);
    }

    public void Unload()
    {
        Show();
        _UIPanelService.RemoveCallbackToState(_ObserverEnterSubscription);
    }

    void Show() => _SignalBus.FireSignal(new HideInterfaceSignal(IsHidden: false));
}
