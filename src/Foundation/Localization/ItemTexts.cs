using System.Text.RegularExpressions;
using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Localization;

/// <summary>An item's English name is in its own file; the text files contain only its translations, one for all its tiers.</summary>
public static partial class ItemTexts
{
    const string NamePrefix = "ItemName/";

    static readonly Lazy<Dictionary<string, TierName>> _Names = new(ReadNames);

    /// <summary>The keys of all names that have translations. Ships have the same name in every language.</summary>
    public static IEnumerable<string> Keys => ItemCatalogue.Shipped.Items.Where(item => item is not ShipItem).Select(KeyOf).Distinct();

    /// <summary>The key of the name that an item shares with its other tiers.</summary>
    public static string SharedKey(string itemId) => _Names.Value.GetValueOrDefault(NamePrefix + itemId)?.SharedKey ?? NamePrefix + itemId;

    /// <summary>The name of an item, with the numeral of its tier, or of all its tiers; null if the key is not an item's name.</summary>
    public static string? Find(string key, IReadOnlyDictionary<string, string> translations) =>
        _Names.Value.GetValueOrDefault(key) is { } name
            ? translations.GetValueOrDefault(name.SharedKey, name.English) + name.Numeral
            : null;

    static Dictionary<string, TierName> ReadNames()
    {
        Dictionary<string, TierName> names = [];
        foreach (var item in ItemCatalogue.Shipped.Items)
        {
            string shared = KeyOf(item);
            string numeral = shared == NamePrefix + item.Id ? "" : Numeral().Match(item.Name).Value;
            var name = new TierName(shared, item.Name[..^numeral.Length], numeral);
            names[NamePrefix + item.Id] = name;
            names.TryAdd(shared, name with { Numeral = "" });
        }
        return names;
    }

    /// <summary>For example, an ability that comes from a consumable shares another ability's main id but has its own name.</summary>
    static string KeyOf(Item item) =>
        NamePrefix + (item.Id.StartsWith(item.MainItemId, StringComparison.Ordinal) ? item.MainItemId : Tier().Replace(item.Id, ""));

    [GeneratedRegex(" [IVX]+$")]
    private static partial Regex Numeral();

    [GeneratedRegex(@"_\d+$")]
    private static partial Regex Tier();

    sealed record TierName(string SharedKey, string English, string Numeral);
}
