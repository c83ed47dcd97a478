namespace TamberLib.Fleet.Inventory;

/// <summary>Some instances, to be sent elsewhere.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class ItemStateSerialization
{
    [Key(0)] public List<InventoryItemState> ItemStates = [];
}
