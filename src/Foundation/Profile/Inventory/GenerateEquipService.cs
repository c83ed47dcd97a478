namespace Zeph.Profile.Inventory;

/// <summary>Makes up the equipment of ships that the player does not own.</summary>
[NotBuilt]
public sealed class GenerateEquipService;
