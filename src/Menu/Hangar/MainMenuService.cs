using VantorDI;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shell.Port;
using Zeph.Signals;

namespace Zeph.Hangar;

/// <summary>Whichever ship was looked at last, the home screen shows the one that will sail.</summary>
public sealed class MainMenuService : MenuScreenService<PortUIState>
{
    [Dependency] readonly ShipService _ShipService = null!;

    protected override void OnEnter()
    {
        if (_ShipService.CurrentShipId is { } shipId)
            _SignalBus.FireSignal(new SelectOwnedShipSignal(shipId, AddToHistory: true, ShowCamera: true));
    }
}
