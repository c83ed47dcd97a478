namespace Zeph.Shop;

/// <summary>Buys shop items for real money.</summary>
[NotBuilt]
public sealed class IAPShopService;
