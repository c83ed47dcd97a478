namespace Zeph.Profile.Inventory;

/// <summary>The player's ships.</summary>
[NotBuilt]
public sealed class ShipService
{
    public string CurrentShipTemplateId { get; set; } = "";
}
