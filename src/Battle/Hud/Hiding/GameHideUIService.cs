using Quill.Services;
using Quill.Signals;
using Zeph.UI;

namespace Zeph.Hud.Hiding;

/// <summary>Knows whether the player has hidden the interface. A battle, and watching one, begin with it shown.</summary>
public sealed class GameHideUIService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    public bool IsHidded { get; private set; }

    public void Load()
    {
        Show();
        _SignalBus.Subscribe<HideInterfaceSignal>(signal => IsHidded = signal.IsHidden, this);
        _UIPanelService.AddCallbackToState<ObserverUIState>(UIPanelService.CallbackType.Enter, Show);
    }

    public void Unload() => Show();

    void Show() => _SignalBus.FireSignal(new HideInterfaceSignal(IsHidden: false));
}
