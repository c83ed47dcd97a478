using Quill.Signals;
using Zeph.Analytics;
using Zeph.Hangar;
using Zeph.Profile.Inventory;
using Zeph.Shell.Port;

namespace Zeph.Events;

/// <summary>What daily gifts and holiday rewards have in common once they are paid.</summary>
sealed class GiftPresenter
{
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>Reports the money among the owned instances to analytics, and returns their templates.</summary>
    public List<(string ItemId, int Count)> ReportGifts(
        IEnumerable<(string ItemId, int Count)> instances, CurrencyCategory category, string source)
    {
        List<(string ItemId, int Count)> gifts = [.. instances.Select(gift => (_InventoryService.GetTemplateId(gift.ItemId), gift.Count))];
        foreach (var (templateId, count) in gifts)
            _SignalBus.ReportMoney(category, source, templateId, count);
        return gifts;
    }

    /// <summary>Opens the screen that shows the first of these ships that the player owns, if there is one.</summary>
    public void ShowShipAmong(IEnumerable<string> templateIds)
    {
        var ships = templateIds.Where(id => _ShipService.CheckCompatability(id)).Select(_InventoryService.GetFirstOrDefaultItemId);
        if (ships.OfType<string>().FirstOrDefault() is not { } shipId)
            return;

        if (_ShipService.IsEquipped(shipId))
        {
            _UIPanelService.SwitchToState<PortUIState>(needSaveHistory: true);
            return;
        }

        _SignalBus.FireSignal(new ChooseOwnedShipSignal(shipId, AddToHistory: true));
        _UIPanelService.SwitchToState<ShipChooseUIState>(needSaveHistory: true);
    }
}
