namespace Zeph.Shop;

/// <summary>The shop screen.</summary>
[NotBuilt]
public sealed class MenuShopService;
