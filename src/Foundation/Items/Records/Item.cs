using TamberLib.Equipment;
using TamberLib.Inventory;

namespace Zeph.Items.Records;

/// <summary>One file of <c>content/Items</c>, whose name is the item's id. The plain kind is for what only lies in the inventory.</summary>
[ContentKind]
public class Item : DataAsset
{
    public const string Folder = "Items";

    /// <summary>The English name that players see.</summary>
    public required string Name { get; init; }

    public required ItemDefinition Definition { get; init; }

    /// <summary>What the shops ask for it; null for what is not sold.</summary>
    public ItemPrice? Price { get; init; }

    /// <summary>For money and tokens: where they come from, in a few English words.</summary>
    public string EarnedBy { get; init; } = "";

    /// <summary>For money and tokens: what they are good for.</summary>
    public string SpentOn { get; init; } = "";

    public string Id => AssetName;

    /// <summary>The id under which the tiers or levels of one item share their entity template and their view.</summary>
    public string MainItemId => Definition.MainItemId ?? Id;

    /// <summary>The id of one of the item's slots.</summary>
    public string SlotId(int index) => $"slot_{Id}_{index}";
}

/// <summary>How inventory, equipment, upgrades and merging treat an item.</summary>
public sealed record ItemDefinition
{
    public required InventoryItemType Type { get; init; }
    public InventoryItemSubtype ItemSubType { get; init; }

    /// <summary>The slots that it fits.</summary>
    public EquipmentSlotType EquipmentSlotType { get; init; }

    public ItemSubtype ItemPreviewType { get; init; }
    public string? MainItemId { get; init; }
    public FractionType Fraction { get; init; }
    public Rarity Rarity { get; init; }

    /// <summary>The item's share of a ship's rank.</summary>
    public float SourceRank { get; init; }

    public int Tier { get; init; } = 1;
    public bool Mergable { get; init; }

    /// <summary>What two of it merge into; null at the last tier.</summary>
    public string? MergeResult { get; init; }

    public int UpgradePriceTier { get; init; } = 1;
    public bool Stackable { get; init; }

    /// <summary>How many a player may own; negative for any number.</summary>
    public int MaxCount { get; init; } = -1;

    /// <summary>Whether a player may equip it.</summary>
    public bool Enabled { get; init; } = true;

    /// <summary>The account level from which it is offered.</summary>
    public int AvailabilityLevel { get; init; } = 1;

    /// <summary>How much of it a new player has.</summary>
    public int StartAmount { get; init; }
}

/// <summary>An amount of a currency.</summary>
public sealed record ItemPrice(string Currency, int Count);
