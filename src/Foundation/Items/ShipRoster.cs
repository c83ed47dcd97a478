using Zeph.Items.Records;

namespace Zeph.Items;

/// <summary>The ships that a player can command.</summary>
public static class ShipRoster
{
    /// <summary>The default ship where none has been chosen.</summary>
    public const string FirstId = "pawn_ship_destroyer_tarrick";

    /// <summary>From the lightest rank to the highest.</summary>
    public static IEnumerable<ShipItem> ByRank => ItemCatalogue.Shipped.All<ShipItem>().OrderBy(ship => ship.Definition.SourceRank);

    /// <summary>The ship with this id, or with this name in any case.</summary>
    public static ShipItem? Find(string idOrName) =>
        ByRank.FirstOrDefault(ship => ship.Id == idOrName || ship.Name.Equals(idOrName, StringComparison.OrdinalIgnoreCase));

    /// <inheritdoc cref="Find"/>
    /// <exception cref="PlainException">There is no such ship.</exception>
    public static ShipItem Require(string idOrName) => Find(idOrName) ?? throw new PlainException(
        $"There is no ship '{idOrName}'. Choose from: {string.Join(", ", ByRank.Select(each => each.Name))}.");

    /// <summary>The ship of an id or, if there is none, that of <see cref="FirstId"/>.</summary>
    public static ShipItem OrFirst(string? id) =>
        ItemCatalogue.Shipped.Find(id ?? "") as ShipItem ?? ItemCatalogue.Shipped.Get<ShipItem>(FirstId);
}
