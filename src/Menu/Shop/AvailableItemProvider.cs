namespace Zeph.Shop;

/// <summary>The badge for items that have become available in a shop.</summary>
[NotBuilt]
public sealed class AvailableItemProvider;
