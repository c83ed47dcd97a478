using Quill.Services;
using Quill.Signals;
using Zeph.Models;
using Zeph.Shell.Port;
using static Zeph.UI.UIPanelService;

namespace Zeph.Hangar;

/// <summary>Releases models that the player has only looked at when the ship screens are left, unless a model is still loading.</summary>
public sealed class MenuBundleLoadingObserverService : ILoadableService
{
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    int _WaitCount;

    public void Load()
    {
        _SignalBus.Subscribe<HighResViewRequestSignal>(_ => _WaitCount++, this);
        _SignalBus.Subscribe<HighResViewInitializedSignal>(_ => _WaitCount--, this);
        _UIPanelService.AddCallbackToState<ShipsUIState>(CallbackType.Exit, ForgetUnused);
        _UIPanelService.AddCallbackToState<PortUIState>(CallbackType.Enter, ForgetUnused);
    }

    void ForgetUnused()
    {
        if (_WaitCount == 0)
            ModelLibrary.ForgetUnused();
    }
}
