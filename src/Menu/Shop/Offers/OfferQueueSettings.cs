namespace Zeph.Shop;

/// <summary>How many offers may appear one after another.</summary>
[NotBuilt, ContentKind]
public sealed class OfferQueueSettings : DataAsset;
