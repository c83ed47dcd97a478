namespace TamberLib.Fleet.Inventory;

/// <summary>Everything that the player owns, by instance id.</summary>
[MessagePackObject]
public sealed class InventoryModuleState
{
    [Key(0)] public SortedMap<InventoryItemState> States = [];
}

/// <summary>One copy of an item, or one stack. A stack that is used up stays, with a count of 0.</summary>
[MessagePackObject]
public sealed class InventoryItemState
{
    [Key(0)] public string InstanceId = "";
    [Key(1)] public string TemplateId = "";
    [Key(2)] public int Count;
}

/// <summary>The counter behind the instance ids.</summary>
[MessagePackObject]
public sealed class IdAllocationModuleState
{
    /// <summary>Despite its name, this is the next id.</summary>
    [Key(0)] public long LastAllocatedId;
}

/// <summary>One record for each stack, by instance id.</summary>
[MessagePackObject]
public sealed class CountModuleState
{
    [Key(0)] public SortedMap<CountState> States = [];
}

/// <summary>Marks an instance as a stack. The size of the stack is <see cref="InventoryItemState.Count"/>, not this.</summary>
[MessagePackObject]
public sealed class CountState
{
    [Key(0)] public int Count;
}

/// <summary>Whether the new player's first possessions have been handed out.</summary>
[MessagePackObject]
public sealed class StartItemsState
{
    [Key(0)] public bool StartItemsGiven;
}

[MessagePackObject]
public sealed class ZephInventoryModuleState;

[MessagePackObject]
public sealed class CurrencyModuleState;

[MessagePackObject]
public sealed class AvailabilityModuleState;
