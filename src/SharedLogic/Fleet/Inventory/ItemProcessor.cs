/*
 * Spreads the creation and removal of an item instance over the modules that each keep a part of
 * it, under one shared instance id. CreateItem asks each state provider whether the template
 * concerns it, while RemoveItem calls them all. The generic lookups pick a provider by the state
 * or definition type that it implements.
 */
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;

namespace TamberLib.Fleet.Inventory;

/// <summary>
/// An instance is spread over several modules. This class creates and removes all its parts, and finds the module for each.
/// </summary>
public sealed class ItemProcessor
{
    [Dependency] readonly IdAllocationModule _IdAllocationModule = null!;
    [Dependency] readonly CountModule _CountModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;
    [Dependency] readonly UpgradeItemModule _UpgradeItemModule = null!;
    [Dependency] readonly AvailabilityModule _AvailabilityModule = null!;
    [Dependency] readonly ZephInventoryModule _ZephInventoryModule = null!;

    /// <summary>
    /// Built on first use, because the dependencies are still null while the object is constructed.
    /// A module that keeps a state for instances must be listed here, or this class neither creates
    /// nor removes its states.
    /// </summary>
    IItemStateProvider[] StateProviders => field ??= [_CountModule, _InventoryModule, _ShipModule, _UpgradeItemModule];
    /// <summary>
    /// Typed as object because IItemDefProvider has no non-generic base that the modules could
    /// share.
    /// </summary>
    object[] DefProviders => field ??= [_AvailabilityModule, _InventoryModule, _ZephInventoryModule];

    /// <summary>Returns the id of the new instance.</summary>
    public string CreateItem(InventoryItemDef def)
    {
        string instanceId = _IdAllocationModule.AllocateId();
        foreach (var provider in StateProviders.Where(provider => provider.CheckCompatability(def)))
            provider.CreateState(instanceId, def.Id);
        return instanceId;
    }

    public void RemoveItem(InventoryItemState item)
    {
        // Providers are not asked for compatibility here, so RemoveState must cope with instances
        // that it has no state for.
        foreach (var provider in StateProviders)
            provider.RemoveState(item.InstanceId, item.TemplateId);
    }

    public TState? GetItemState<TState>(string instanceId) where TState : class => GetStateProvider<TState>().GetState(instanceId);

    public TDef? GetTemplateItemDef<TDef>(string templateId) where TDef : class => GetDefProvider<TDef>().GetDef(templateId);

    public IItemStateProvider<TState> GetStateProvider<TState>() where TState : class =>
        StateProviders.OfType<IItemStateProvider<TState>>().FirstOrDefault()
        ?? throw new InvalidOperationException($"No module keeps a {typeof(TState).Name} for items.");

    public IItemDefProvider<TDef> GetDefProvider<TDef>() where TDef : class =>
        DefProviders.OfType<IItemDefProvider<TDef>>().FirstOrDefault()
        ?? throw new InvalidOperationException($"No module has a {typeof(TDef).Name} for items.");
}
