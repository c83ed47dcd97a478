namespace Zeph.Inventory;

/// <summary>The player's items.</summary>
[NotBuilt]
public sealed class InventoryService;
