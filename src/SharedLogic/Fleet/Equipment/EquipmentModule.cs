using TamberLib.Fleet.Inventory;
using TamberLib.State.Commands;

namespace TamberLib.Fleet.Equipment;

/// <summary>Records which instance sits in which slot. An item is in one slot at most, and no record outlives its item.</summary>
public sealed class EquipmentModule(ISharedLogic logic) : SharedLogicModule<EquipmentModuleState>(logic), IDependent
{
    /// <summary>Passes the instance and the slot.</summary>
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

    /// <summary>An index of the state. It is rebuilt after a profile has been read or cleared, since that replaces the state.</summary>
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

    /// <summary>Fails if the slot is occupied or the item is in another slot: both must be freed first.</summary>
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

    /// <summary>Empties a slot without checking its rules and without raising an event.</summary>
    public void ForceClearSlot(string slotId)
    {
        if (GetSlotState(slotId) is { ItemId: { } itemId })
            ByItem.Remove(itemId);
        State.SlotStates.Remove(slotId);
    }

    IEquipStrategy? StrategyFor(string itemId, string slotId) =>
        _InventoryModule.IsKnownItem(itemId) ? Array.Find(_EquipStrategies, strategy => strategy.IsCompatible(slotId)) : null;

    /// <summary>An item that leaves the inventory also leaves its slot, even a locked one.</summary>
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
