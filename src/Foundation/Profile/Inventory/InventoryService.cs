namespace Zeph.Profile.Inventory;

/// <summary>The player's items.</summary>
[NotBuilt]
public sealed class InventoryService;
