namespace TamberLib.Fleet.Inventory;

/// <summary>The definition of an item template.</summary>
public sealed class InventoryItemDef
{
    public string Id = "";

    /// <summary>All copies share one growing instance, instead of one instance per copy.</summary>
    public bool Stackable;

    /// <summary>The name of the item's type, such as "Currency" or "Ship".</summary>
    public string Type = "";

    /// <summary>False for a withdrawn item: nothing sells or gives it any more, but players who have it keep it.</summary>
    public bool Enabled;

    /// <summary>How many copies of a template that does not stack a player may own; negative for no limit.</summary>
    public int MaxCount;

    public bool UnlimitedCount => MaxCount < 0;
}

/// <summary>What ranks, upgrades and merging need to know of an item template.</summary>
public sealed class ZephInventoryItemDef
{
    public string Id = "";
    public Rarity Rarity;
    public InventoryItemSubtype ItemSubType;
    public float SourceRank;
    public int UpgradePriceTier;
    public int Tier;
    public bool Mergable;

    public decimal Rank => (decimal)SourceRank;
}

/// <summary>What a player gets in place of an item of which no more can be owned.</summary>
public sealed class ItemCompensationDef
{
    public string Id = "";
    public string CompensationId = "";
    public int CompensationCount;
}

/// <summary>Something that every new player has.</summary>
public sealed class StartItemsDef
{
    public string Id = "";
    public int Amount;
}

/// <summary>Whether offers may contain a template.</summary>
public sealed class AvailabilityDef
{
    public string Id = "";
    public bool Available;
}
