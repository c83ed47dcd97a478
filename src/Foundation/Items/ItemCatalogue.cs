using Zeph.Items.Records;
using Zeph.Models.Shapes;

namespace Zeph.Items;

/// <summary>
/// All items and projectile families of a content folder. They never change after they have been read, so threads may share one instance.
/// </summary>
public sealed class ItemCatalogue
{
    static readonly Lock _ShippedLock = new();

    readonly Dictionary<string, Item> _Items;
    readonly Dictionary<string, ProjectileRecord> _Projectiles;

    /// <exception cref="ContentException">A file is broken.</exception>
    public ItemCatalogue(ContentFiles files)
    {
        Files = files;
        Items = [.. files.List(Item.Folder).Select(files.Read<Item>)];
        Projectiles = [.. files.List(ProjectileRecord.Folder).Select(files.Read<ProjectileRecord>)];
        _Items = Items.ToDictionary(item => item.Id);
        _Projectiles = Projectiles.ToDictionary(projectile => projectile.Id);
        foreach (var ship in All<ShipItem>())
            ship.Model = ship.ShapeWith(files.Read<ShipLook>(LookOf(ship)));
        foreach (var unit in All<UnitItem>())
            unit.Body?.Model = unit.Body.ShapeWith(files.Read<UnitLook>(LookOf(unit)));
    }

    /// <summary>The game's own catalogue, read on first use. If that fails, the next use tries again.</summary>
    public static ItemCatalogue Shipped
    {
        get
        {
            lock (_ShippedLock)
                return field ??= new ItemCatalogue(ContentFiles.Shipped);
        }
    }

    public ContentFiles Files { get; }

    /// <summary>Ordered by id.</summary>
    public IReadOnlyList<Item> Items { get; }

    public IReadOnlyList<ProjectileRecord> Projectiles { get; }

    /// <summary>The path of the file with the look of a ship, or of a unit of any tier.</summary>
    public static string LookOf(PawnItem pawn) => $"{ShipLook.Folder}/{pawn.MainItemId}";

    public IEnumerable<T> All<T>() where T : Item => Items.OfType<T>();

    public Item? Find(string id) => _Items.GetValueOrDefault(id);

    /// <summary>Finds an item by its own id, or the lowest tier by the id that all tiers share.</summary>
    public Item? FindAnyTier(string id) => Find(id) ?? Items.FirstOrDefault(item => item.MainItemId == id);

    /// <summary>An item that must exist and be a <typeparamref name="T"/>.</summary>
    public T Get<T>(string id) where T : Item =>
        Find(id) as T ?? throw new PlainException($"There is no {typeof(T).Name} '{id}' in {ContentFiles.DisplayPath(Item.Folder)}.");

    public ProjectileRecord? FindProjectile(string id) => _Projectiles.GetValueOrDefault(id);

    /// <summary>The body of a unit at any tier; null when no tier has one.</summary>
    public UnitBody? BodyOf(UnitItem unit) =>
        All<UnitItem>().FirstOrDefault(tier => tier.MainItemId == unit.MainItemId && tier.Body is not null)?.Body;
}
