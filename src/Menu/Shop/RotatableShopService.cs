namespace Zeph.Shop;

/// <summary>The goods of the rotating shop.</summary>
[NotBuilt]
public sealed class RotatableShopService;
