/*
 * Looks up the ZephInventoryItemDef of a template in an injected dictionary, with null for an
 * unknown id; ItemProcessor uses it as a definition provider.
 */
namespace TamberLib.Fleet.Inventory;

/// <summary>Returns rank, tier and family of item templates.</summary>
public sealed class ZephInventoryModule(ISharedLogic logic) : SharedLogicModule<ZephInventoryModuleState>(logic),
    IItemDefProvider<ZephInventoryItemDef>
{
    [Dependency] readonly Dictionary<string, ZephInventoryItemDef> _ZephInventoryDefsDict = null!;

    public ZephInventoryItemDef? GetDef(string templateId) => _ZephInventoryDefsDict.GetValueOrDefault(templateId);
}
