using Zeph.Items;

namespace Zeph.Localization;

/// <summary>An item's English name stands in its own file; the files of texts hold only its translations.</summary>
static class ItemTexts
{
    const string NamePrefix = "ItemName/";

    /// <summary>Null for a key that is no item's name.</summary>
    public static string? English(string key)
    {
        if (!key.StartsWith(NamePrefix, StringComparison.Ordinal))
            return null;

        string id = key[NamePrefix.Length..];
        if (ItemCatalogue.Shipped.FindAnyTier(id) is not { } item)
            return null;

        // The name that all tiers share is that of the first, without its numeral.
        return item.Id != id && item.Name.EndsWith(" I", StringComparison.Ordinal) ? item.Name[..^2] : item.Name;
    }
}
