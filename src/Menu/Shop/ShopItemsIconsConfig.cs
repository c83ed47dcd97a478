namespace Zeph.Shop;

/// <summary>The pictures of the shop's goods.</summary>
[NotBuilt, ContentKind]
public sealed class ShopItemsIconsConfig : DataAsset;
