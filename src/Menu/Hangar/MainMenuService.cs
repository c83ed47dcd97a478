using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shell.Port;

namespace Zeph.Hangar;

/// <summary>The home screen shows the ship that will sail, whichever one was looked at last.</summary>
public sealed class MainMenuService : MenuScreenService<PortUIState>
{
    [Dependency] readonly ShipService _ShipService = null!;

    protected override void OnEnter()
    {
        if (_ShipService.CurrentShipId is { } shipId)
            _SignalBus.FireSignal(new SelectOwnedShipSignal(shipId, AddToHistory: true, ShowCamera: true));
    }
}
