namespace Zeph.Shop;

/// <summary>Where the price optimizer is.</summary>
[NotBuilt]
public sealed class PriceOptimizerSettings;
