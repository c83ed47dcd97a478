namespace Zeph.Shop;

/// <summary>Item shop screen.</summary>
[NotBuilt]
public sealed class ItemShopService;
