using Zeph.Hangar.Widgets;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shell.Port;

namespace Zeph.Hangar;

/// <summary>Drives the home screen's ship switcher.</summary>
public sealed class ChangeShipWidgetService : MenuScreenService<PortUIState>
{
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly ChooseShipMenuService _Fleet = null!;

    public ChangeShipWidget Widget { get; private set; } = null!;

    public override void Load()
    {
        base.Load();
        Widget = new ChangeShipWidget(_MainPanel[PortPlace.Ship]);
        Widget.LeftButton.Clicked += () => Step(-1);
        Widget.RightButton.Clicked += () => Step(1);
        Widget.CentralButton.Clicked += () => _UIPanelService.SwitchToState<ShipChooseUIState>(needSaveHistory: true);
        Listen<EquipShipSignal>(_ => OnEquipShip());
        Listen<ChangeShipItemSignal>(_ => Refresh());
        Refresh();
    }

    public override void Unload()
    {
        base.Unload();
        Widget.IfAlive()?.Shown(false);
    }

    /// <summary>Upgrades and equipment may have changed on other screens.</summary>
    protected override void OnEnter() => Refresh();

    void Step(int places) => _Fleet.SelectAndEquipShipID(_ShipService.GetShipIds().Around(_ShipService.CurrentShipId!, places));

    /// <summary>A ship that arrives as a reward may become the current one at once, and then the harbour must stop showing the old one.</summary>
    void OnEquipShip()
    {
        Refresh();
        if (_UIPanelService.IsCurrentState<PortUIState>() && _ShipService.CurrentShipId is { } shipId)
            _SignalBus.FireSignal(new SelectOwnedShipSignal(shipId, AddToHistory: false, ShowCamera: true));
    }

    void Refresh()
    {
        Widget.Shown(_ShipService.CurrentShipId is not null);
        if (_ShipService.CurrentShipId is { } shipId)
            Widget.SetUp(shipId, thereIsOnlyOneShip: _ShipService.ShipsCount < 2);
    }
}
