namespace Zeph.Shop;

/// <summary>Processes promo commands.</summary>
[NotBuilt]
public sealed class PromoService;
