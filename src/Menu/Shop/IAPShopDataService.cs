namespace Zeph.Shop;

/// <summary>The prices of what costs real money.</summary>
[NotBuilt]
public sealed class IAPShopDataService;
