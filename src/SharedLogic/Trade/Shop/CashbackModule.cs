using TamberLib.Fleet.Inventory;

namespace TamberLib.Trade.Shop;

/// <summary>A deal for which part of the price is paid back.</summary>
public abstract class Order
{
    public abstract List<AddItemRequest> GetCashback();
}

/// <summary>Pays out the refund of an order.</summary>
public sealed class CashbackModule(ISharedLogic logic) : SharedLogicModule<CashbackModuleState>(logic)
{
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    public List<AddItemResponse> EnrollCashback(Order order) => _InventoryModule.AddItems(order.GetCashback());
}
