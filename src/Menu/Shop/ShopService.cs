namespace Zeph.Shop;

/// <summary>Purchases for soft and hard currency.</summary>
[NotBuilt]
public sealed class ShopService;
