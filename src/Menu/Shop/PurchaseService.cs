namespace Zeph.Shop;

/// <summary>Books purchases in the player's state.</summary>
[NotBuilt]
public sealed class PurchaseService;
