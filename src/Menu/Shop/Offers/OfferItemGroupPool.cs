namespace Zeph.Shop;

/// <summary>Keeps the item views of offers for reuse.</summary>
[NotBuilt]
public sealed class OfferItemGroupPool;
