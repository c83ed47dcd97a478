namespace Zeph.Shop;

/// <summary>Caches the content of featured offers.</summary>
[NotBuilt]
public sealed class OfferFeatureResourceLoadService;
