using TamberLib.Fleet.Inventory;

namespace TamberLib.Trade.Promo;

/// <summary>Adds the gifts of a promo code, and tells the game to show them.</summary>
public sealed class PromoItemsModule(ISharedLogic logic) : SharedLogicModule<PromoItemsModuleState>(logic)
{
    /// <summary>Passes the instances that have received something, and how much.</summary>
    public readonly ScheduledAction<List<(string ItemId, int Count)>> OnAddItems = new(logic);

    [Dependency] readonly InventoryModule _InventoryModule = null!;

    /// <summary>Whether anything has arrived.</summary>
    public bool AddItems(IEnumerable<AddItemRequest> requests)
    {
        var granted = _InventoryModule.AddItems(requests).Where(item => item.Success).Select(item => (item.ItemId, item.Count)).ToList();
        if (granted.Count > 0)
            OnAddItems.Schedule(granted);
        return granted.Count > 0;
    }
}
