/*
 * Looks up a template's availability in the injected table; a template without a row gives null,
 * which differs from a row that says false.
 */
namespace TamberLib.Fleet.Inventory;

/// <summary>Tells which templates offers may contain.</summary>
public sealed class AvailabilityModule(ISharedLogic logic) : SharedLogicModule<AvailabilityModuleState>(logic),
    IItemDefProvider<AvailabilityDef>
{
    [Dependency] readonly Dictionary<string, AvailabilityDef> _AvailabilityDefsDict = null!;

    public AvailabilityDef? GetDef(string templateId) => _AvailabilityDefsDict.GetValueOrDefault(templateId);
}
