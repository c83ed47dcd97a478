namespace Zeph.Profile.Inventory;

/// <summary>What the player has equipped.</summary>
[NotBuilt]
public sealed class EquipmentService;
