namespace Zeph.Profile.Inventory;

/// <summary>Upgrades the stats of items.</summary>
[NotBuilt]
public sealed class UpgradeItemsService;
