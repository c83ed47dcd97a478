/*
 * Keeps a separate state for each instance of a stackable template, and gives null for an instance
 * without one.
 */
namespace TamberLib.Fleet.Inventory;

/// <summary>Knows which instances are stacks.</summary>
public sealed class CountModule(ISharedLogic logic) : SharedLogicModule<CountModuleState>(logic), IItemStateProvider<CountState>
{
    public CountState? GetState(string instanceId) => State.States.GetValueOrDefault(instanceId);

    public bool CheckCompatability(InventoryItemDef def) => def.Stackable;

    /// <summary>
    /// InventoryModule.Add raises the Count of InventoryItemState, not this one, which nothing here
    /// changes after creation.
    /// </summary>
    public void CreateState(string instanceId, string templateId) => State.States.Add(instanceId, new CountState { Count = 1 });

    public void RemoveState(string instanceId, string templateId) => State.States.Remove(instanceId);
}
