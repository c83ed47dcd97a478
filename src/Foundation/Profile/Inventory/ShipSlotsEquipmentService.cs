namespace Zeph.Profile.Inventory;

/// <summary>What stands in the slots of a ship.</summary>
[NotBuilt]
public sealed class ShipSlotsEquipmentService;
