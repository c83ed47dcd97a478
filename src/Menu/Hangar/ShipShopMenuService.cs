using Quill.Services;
using Quill.Signals;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Hangar;

/// <summary>The ship shop.</summary>
public sealed class ShipShopMenuService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    public void Load() => _SignalBus.Subscribe<ChooseShopShipSignal>(
        choice => _SignalBus.FireSignal(new SelectShopShipSignal(choice.ItemTypeId, choice.AddToHistory)), this);

    public void Unload() => _SignalBus.UnSubscribeFromAll(this);
}
