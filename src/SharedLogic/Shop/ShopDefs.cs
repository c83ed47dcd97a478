namespace TamberLib.Shop;

/// <summary>Something that a shop sells, and its price.</summary>
public sealed class ShopItemDef
{
    public string Id = "";

    /// <summary>The currency; empty for what is free or costs real money.</summary>
    public string PriceItemId = "";

    public int PriceItemCount;

    /// <summary>The store's product; empty unless the item costs real money.</summary>
    public string IAPId = "";

    public string Name = "";
}

/// <summary>One line of what the buyer of a shop item receives.</summary>
public sealed class ShopItemPackDef
{
    public string PackId = "";
    public string ItemId = "";
    public int Count;
}

/// <summary>A shop item together with all that it contains.</summary>
public sealed record PreparedShopDef(ShopItemDef ShopDef, IReadOnlyList<ShopItemPackDef> PackDefs);
