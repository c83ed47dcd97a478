/*
 * Makes one card per ship of the pool when it loads. A click first announces the ship by signal
 * and then opens the screen for the selected ship.
 */
using Quill.Services;
using Quill.Signals;

namespace Zeph.FirstShip;

/// <summary>Fills the list of ships; a card leads to its ship.</summary>
public sealed class StartShipsListPanelService : ILoadableService
{
    [Dependency] readonly SelectShipCardViewService _SelectShipCardViewService = null!;
    [Dependency] readonly ShipListPanel _Panel = null!;
    [Dependency] readonly StartShipsPoolService _FirstShipsPoolService = null!;
    [Dependency] readonly UIPanelService _PanelService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public List<SelectShipWidget> Cards { get; } = [];

    public void Load()
    {
        // The panel sets ItemHost only while it is being built, and the cards need it as their
        // parent.
        _Panel.EnsureBuilt();
        foreach (var ship in _FirstShipsPoolService.FirstShipsPool)
            Cards.Add(_SelectShipCardViewService.PopView(ship, _Panel.ItemHost, () => Select(ship.Id)));
    }

    void Select(string modelId)
    {
        _SignalBus.FireSignal(new SelectShipSignal(modelId));
        // The list goes into the history, so that going back can return to it.
        _PanelService.SwitchToState<ApplySelectedShipUIState>(needSaveHistory: true);
    }
}
