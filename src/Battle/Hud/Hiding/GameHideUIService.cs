/*
 * Keeps the last HideInterfaceSignal in IsHidded, whoever fired it. Show and Hide do not touch the
 * property but fire the signal, so that other listeners such as HidePanelButton change with it.
 */
using Quill.Services;
using Quill.Signals;
using Zeph.UI;

namespace Zeph.Hud.Hiding;

/// <summary>Knows whether the player has hidden the interface. A battle, watching one, and its result begin with it shown.</summary>
public sealed class GameHideUIService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    public bool IsHidded { get; private set; }

    public void Load()
    {
        Show();
        _SignalBus.Subscribe<HideInterfaceSignal>(signal => IsHidded = signal.IsHidden, this);
        _SignalBus.Subscribe<GameEndSignal>(_ => Show(), this);
        // Both callbacks run on entering, so going from ObserverHideUIState to ObserverUIState
        // shows the interface again.
        _UIPanelService.AddCallbackToState<ObserverUIState>(UIPanelService.CallbackType.Enter, Show);
        _UIPanelService.AddCallbackToState<ObserverHideUIState>(UIPanelService.CallbackType.Enter, Hide);
    }

    public void Unload() => Show();

    void Show() => _SignalBus.FireSignal(new HideInterfaceSignal(IsHidden: false));

    void Hide() => _SignalBus.FireSignal(new HideInterfaceSignal(IsHidden: true));
}
