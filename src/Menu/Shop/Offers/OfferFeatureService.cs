namespace Zeph.Shop;

/// <summary>Featured offer window.</summary>
[NotBuilt]
public sealed class OfferFeatureService;
