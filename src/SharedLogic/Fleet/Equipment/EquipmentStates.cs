namespace TamberLib.Fleet.Equipment;

/// <summary>The occupied slots, by slot id.</summary>
[MessagePackObject]
public sealed class EquipmentModuleState
{
    [Key(0)] public SortedMap<EquipState> SlotStates = [];
}

/// <summary>The instance that sits in a slot.</summary>
[MessagePackObject]
public sealed class EquipState
{
    [Key(0)] public string ItemId = "";
    [Key(1)] public string SlotId = "";

    /// <summary>Names the <see cref="IEquipStrategy"/> that accepted the item.</summary>
    [Key(2)] public string SlotType = "";
}

[MessagePackObject]
public sealed class ShipSlotsEquipmentModuleState;

[MessagePackObject]
public sealed class ItemRankModuleState;
