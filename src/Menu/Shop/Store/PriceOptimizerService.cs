namespace Zeph.Shop;

/// <summary>Asks which prices to show.</summary>
[NotBuilt]
public sealed class PriceOptimizerService;
