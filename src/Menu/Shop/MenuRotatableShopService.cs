namespace Zeph.Shop;

/// <summary>Rotation of the rotating shop.</summary>
[NotBuilt]
public sealed class MenuRotatableShopService;
