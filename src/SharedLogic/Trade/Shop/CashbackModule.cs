using TamberLib.Fleet.Inventory;
using TamberLib.State.Modules;
using VantorDI;

namespace TamberLib.Trade.Shop;

/// <summary>A deal of which a part is paid back.</summary>
public abstract class Order
{
    public abstract List<AddItemRequest> GetCashback();
}

/// <summary>Pays out what an order gives back.</summary>
public sealed class CashbackModule(ISharedLogic logic) : SharedLogicModule<CashbackModuleState>(logic)
{
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    public List<AddItemResponse> EnrollCashback(Order order) => _InventoryModule.AddItems(order.GetCashback());
}
