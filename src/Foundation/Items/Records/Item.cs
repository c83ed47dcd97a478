using TamberLib.Fleet.Inventory;

namespace Zeph.Items.Records;

/// <summary>
/// One file of <c>content/Items</c>, whose name is the item's id. The basic kind is for items that exist only in the inventory.
/// </summary>
[ContentKind]
public class Item : DataAsset
{
    public const string Folder = ItemSheet.Folder;

    /// <summary>The English name that players see.</summary>
    public required string Name { get; init; }

    public required ItemDefinition Definition { get; init; }

    /// <summary>The price in the shops; null for an item that is not sold.</summary>
    public ItemPrice? Price { get; init; }

    /// <summary>For a ship: what a player gets who wins it a second time.</summary>
    public ItemPrice? Compensation { get; init; }

    public string Id => AssetName;

    /// <summary>The id under which the tiers or levels of one item share their entity template and their view.</summary>
    public string MainItemId => Definition.MainItemId ?? Id;

    /// <summary>The id of one of the item's slots.</summary>
    public string SlotId(int index) => ItemSheet.SlotId(Id, index);
}

/// <summary>The rules of an item, and how it is shown.</summary>
public sealed record ItemDefinition : ItemRules
{
    public ItemSubtype ItemPreviewType { get; init; }
    public string? MainItemId { get; init; }
    public FractionType Fraction { get; init; }
}
