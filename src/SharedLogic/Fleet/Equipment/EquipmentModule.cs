using TamberLib.Fleet.Inventory;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using VantorDI;

namespace TamberLib.Fleet.Equipment;

/// <summary>Records which instance sits in which slot. An item is in one slot at most, and no record outlives its item.</summary>
public sealed class EquipmentModule(ISharedLogic logic) : SharedLogicModule<EquipmentModuleState>(logic), IDependent
{
    /// <summary>With the instance and the slot.</summary>
    public readonly ScheduledAction<string, string> OnEquipItem = new(logic);

    public readonly ScheduledAction<string, string> OnUnEquipItem = new(logic);

    [Dependency] readonly InventoryModule _InventoryModule = null!;

    readonly IEquipStrategy[] _EquipStrategies = [new ShipEquipStrategy(), new ModuleEquipStrategy()];
    readonly Dictionary<string, EquipState> _ItemEquipStates = [];
    EquipmentModuleState? _IndexedState;

    /// <summary>The occupied slots, by slot id.</summary>
    public IReadOnlyDictionary<string, EquipState> SlotStates => State.SlotStates;

    /// <summary>The occupied slots, by the instance in them.</summary>
    public IReadOnlyDictionary<string, EquipState> ItemEquipStates => ByItem;

    // The whole state is replaced when a profile is read or cleared; the index follows by itself.
    Dictionary<string, EquipState> ByItem
    {
        get
        {
            if (_IndexedState == State)
                return _ItemEquipStates;

            _IndexedState = State;
            _ItemEquipStates.Clear();
            foreach (var slot in State.SlotStates.Values.Where(slot => !string.IsNullOrEmpty(slot.ItemId)))
                _ItemEquipStates[slot.ItemId] = slot;
            return _ItemEquipStates;
        }
    }

    public void OnInjected()
    {
        foreach (var strategy in _EquipStrategies)
            Container.Inject(strategy);
        _InventoryModule.OnItemPrepareRemove += ReleaseSlotOf;
    }

    /// <summary>Refuses an occupied slot and an item that is in another one: both have to be freed first.</summary>
    [SharedCommand]
    public bool EquipItem(string itemId, string itemHostId)
    {
        if (StrategyFor(itemId, itemHostId) is not { } strategy || !strategy.CanEquip(itemId, itemHostId) || IsItemEquipped(itemId))
            return false;

        var slot = new EquipState { ItemId = itemId, SlotId = itemHostId, SlotType = strategy.GetEquipSlotType() };
        ByItem[itemId] = slot;
        State.SlotStates[itemHostId] = slot;
        OnEquipItem.Schedule(itemId, itemHostId);
        return true;
    }

    [SharedCommand]
    public bool UnEquipItem(string itemId, string itemHostId)
    {
        if (StrategyFor(itemId, itemHostId) is not { } strategy || !strategy.CanUnEquip(itemId, itemHostId))
            return false;
        if (GetSlotState(itemHostId)?.ItemId != itemId)
            return false;

        TakeOut(itemId, itemHostId);
        return true;
    }

    public bool IsItemEquipped(string itemId) => ByItem.ContainsKey(itemId);

    public bool FreeSlot(string slotId) => !State.SlotStates.ContainsKey(slotId);

    public EquipState? GetSlotState(string slotId) => State.SlotStates.GetValueOrDefault(slotId);

    /// <summary>Empties a slot without asking its rules and without an event.</summary>
    public void ForceClearSlot(string slotId)
    {
        if (GetSlotState(slotId) is { ItemId: { } itemId })
            ByItem.Remove(itemId);
        State.SlotStates.Remove(slotId);
    }

    IEquipStrategy? StrategyFor(string itemId, string slotId) =>
        _InventoryModule.IsKnownItem(itemId) ? Array.Find(_EquipStrategies, strategy => strategy.IsCompatible(slotId)) : null;

    /// <summary>An item that leaves the inventory leaves even a locked slot.</summary>
    void ReleaseSlotOf(string itemId, InventoryItemDef def)
    {
        if (ByItem.TryGetValue(itemId, out var slot))
            TakeOut(itemId, slot.SlotId);
    }

    void TakeOut(string itemId, string slotId)
    {
        ForceClearSlot(slotId);
        OnUnEquipItem.Schedule(itemId, slotId);
    }
}
