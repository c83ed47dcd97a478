namespace TamberLib.Trade.Shop;

/// <summary>Something that a shop sells, and its price.</summary>
[MessagePackObject]
public sealed class ShopItemDef
{
    [Key(0)] public string Id = "";

    /// <summary>The currency; empty for items that are free or cost real money.</summary>
    [Key(1)] public string PriceItemId = "";

    [Key(2)] public int PriceItemCount;

    /// <summary>The store's product; empty unless the item costs real money.</summary>
    [Key(3)] public string IAPId = "";

    [Key(4)] public string Name = "";
}

/// <summary>One line of what the buyer of a shop item receives.</summary>
[MessagePackObject]
public sealed class ShopItemPackDef
{
    [Key(0)] public string PackId = "";
    [Key(1)] public string ItemId = "";
    [Key(2)] public int Count;
}

/// <summary>A shop item together with all that it contains.</summary>
public sealed record PreparedShopDef(ShopItemDef ShopDef, IReadOnlyList<ShopItemPackDef> PackDefs);

/// <summary>The price of a store product, in a unit that is the same in all countries.</summary>
public sealed class IapRealPointsDef
{
    public string Id = "";
    public float SourceIAPRealPoints;

    public decimal IAPRealPoints => (decimal)SourceIAPRealPoints;
}

/// <summary>The sign of a real currency, by its three-letter code.</summary>
public sealed class CurrencyCodeDef
{
    public string Id = "";
    public string UnicodeArialSymbol = "";
}

/// <summary>A pack that is sold in the currency shop, with the marks on its card.</summary>
public sealed class IAPShopItemDef
{
    public string Id = "";
    public bool Hit;
    public bool Best;
}

/// <summary>What can keep an item from being bought.</summary>
public enum RequirementType { AvailabilityLevel, Lock }

/// <summary>One thing that keeps a template from being bought.</summary>
public sealed class ItemBuyRequirementDef
{
    public string TemplateId = "";

    /// <summary>The account level, or the name of the text that explains the lock.</summary>
    public string Value = "";

    public RequirementType RequirementType;
}

/// <summary>How a shop item is made from another.</summary>
public enum GeneratedShopItemType { None, DoubleReward }

/// <summary>Asks for a variant of a shop item.</summary>
public sealed class GenerateShopItemDef
{
    public string OriginShopItemId = "";
    public GeneratedShopItemType Type;
}

/// <summary>A place in the daily shop, and the pool that fills it.</summary>
public sealed class RotatableShopSlotDef
{
    public string Id = "";
    public string PoolId = "";
}

/// <summary>Something that may come up in the daily shop. Profiles store its id, so it is switched off rather than deleted.</summary>
public sealed class RotatableShopSlotPoolDef
{
    public string Id = "";
    public string PoolId = "";
    public float Weight;
    public string ShopItemId = "";

    /// <summary>How often it can be bought before the shop turns again.</summary>
    public int MaxPurchaseCount;

    public bool Enable = true;

    /// <summary>The condition that a player must meet to see it; empty for everybody.</summary>
    public string ConditionId = "";
}
