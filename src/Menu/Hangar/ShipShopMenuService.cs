namespace Zeph.Hangar;

/// <summary>Ship shop screen.</summary>
[NotBuilt]
public sealed class ShipShopMenuService;
