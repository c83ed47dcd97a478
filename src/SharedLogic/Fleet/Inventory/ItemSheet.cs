using System.Text.Json;
using System.Text.Json.Serialization;
using TamberLib.Fleet.Equipment;

namespace TamberLib.Fleet.Inventory;

/// <summary>
/// The part of a file in <c>content/Items</c> that the rules of the player's state need. The game reads the whole file, with models and
/// stats, and rejects unknown names; a backend needs only this part.
/// </summary>
public sealed record ItemSheet
{
    public const string Folder = "Items";

    static readonly JsonSerializerOptions _Options = new(ContentJson.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Skip };

    [JsonIgnore] public string Id { get; init; } = "";

    public required ItemRules Definition { get; init; }
    public ItemPrice? Price { get; init; }
    public ItemPrice? Compensation { get; init; }
    public SheetStats? Stats { get; init; }
    public IReadOnlyList<SheetSlot> Slots { get; init; } = [];

    /// <summary>The path of the file as messages show it.</summary>
    public string File => ContentFiles.DisplayPath($"{Folder}/{Id}{ContentFiles.DataEnding}");

    /// <summary>Returns the items ordered by id.</summary>
    /// <exception cref="ContentException">A file is broken.</exception>
    public static List<ItemSheet> ReadAll(ContentFiles files) => [.. files.List(Folder).Select(path => Read(files, path))];

    public static string SlotId(string itemId, int index) => $"slot_{itemId}_{index}";

    static ItemSheet Read(ContentFiles files, string path)
    {
        string file = path + ContentFiles.DataEnding;
        try
        {
            var sheet = JsonSerializer.Deserialize<ItemSheet>(files.ReadText(file), _Options) ?? throw new JsonException("holds no item");
            return sheet with { Id = Path.GetFileName(path) };
        }
        catch (JsonException exception)
        {
            throw new ContentException(ContentFiles.DisplayPath(file), ContentJson.Describe(exception), exception);
        }
    }

    public sealed record SheetStats(string? PawnSubtype = null);

    /// <summary>Only the number of sockets matters here; a slot that lists none has one.</summary>
    public sealed record SheetSlot(IReadOnlyList<JsonElement>? Sockets = null) : SlotRules;
}

/// <summary>How inventory, equipment, upgrades and merging treat an item.</summary>
public record ItemRules
{
    public required InventoryItemType Type { get; init; }
    public InventoryItemSubtype ItemSubType { get; init; }

    /// <summary>The slots that it fits.</summary>
    public EquipmentSlotType EquipmentSlotType { get; init; }

    public Rarity Rarity { get; init; }

    /// <summary>The item's share of a ship's rank.</summary>
    public float SourceRank { get; init; }

    public int Tier { get; init; } = 1;
    public bool Mergable { get; init; }

    /// <summary>The template that two of it merge into; null at the last tier.</summary>
    public string? MergeResult { get; init; }

    public int UpgradePriceTier { get; init; } = 1;
    public bool Stackable { get; init; }

    /// <summary>How many a player may own; negative for no limit.</summary>
    public int MaxCount { get; init; } = -1;

    /// <inheritdoc cref="InventoryItemDef.Enabled"/>
    public bool Enabled { get; init; } = true;

    /// <summary>The account level from which it is offered.</summary>
    public int AvailabilityLevel { get; init; } = 1;

    /// <summary>How many a new player has.</summary>
    public int StartAmount { get; init; }
}

/// <summary>What a player may do with one slot of a ship.</summary>
public record SlotRules
{
    public required EquipmentSlotType SlotType { get; init; }
    public string? DefaultItem { get; init; }

    /// <summary>A weapon whose model is shown, whatever is fitted.</summary>
    public string? OverrideSpawnItem { get; init; }

    /// <summary>The fitted item cannot be removed.</summary>
    public bool Lock { get; init; }

    public bool CanEmpty { get; init; }
}

/// <summary>An amount of a currency.</summary>
public sealed record ItemPrice(string Currency, int Count);
