/*
 * Reads a balance from the first instance of the currency's template on each call, and gives 0
 * when the player has no instance.
 */
namespace TamberLib.Fleet.Inventory;

/// <summary>Tells how much money the player can spend.</summary>
public sealed class CurrencyModule(ISharedLogic logic) : SharedLogicModule<CurrencyModuleState>(logic)
{
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    public override int MakeDefaultStatePriority => -100;

    public int GetCurrencyCount(string currencyId) => _InventoryModule.GetTemplateItemState<InventoryItemState>(currencyId)?.Count ?? 0;
}
