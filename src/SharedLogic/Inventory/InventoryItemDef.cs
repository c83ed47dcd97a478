namespace TamberLib.Inventory;

/// <summary>The definition of an item template.</summary>
public sealed class InventoryItemDef
{
    public string Id = "";

    /// <summary>One growing instance instead of one instance a copy.</summary>
    public bool Stackable;

    /// <summary>The name of the item's type, such as "Currency" or "Ship".</summary>
    public string Type = "";

    /// <summary>The item may be equipped.</summary>
    public bool Enabled;

    /// <summary>How many copies of a template that does not stack a player may own; negative for any number.</summary>
    public int MaxCount;

    public bool UnlimitedCount => MaxCount < 0;
}
