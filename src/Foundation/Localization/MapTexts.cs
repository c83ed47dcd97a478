using Zeph.Models.Land;

namespace Zeph.Localization;

/// <summary>A map's English texts are in its own file, which a server can update; the text files contain only their translations.</summary>
public static class MapTexts
{
    const string NamePrefix = "MapName/", DescriptionPrefix = "MapDescription/";

    public static IEnumerable<string> Keys =>
        from map in MapLayout.Ids
        from prefix in (string[])[NamePrefix, DescriptionPrefix]
        select prefix + map;

    /// <summary>Null if the key does not belong to a map.</summary>
    public static string? English(string key)
    {
        if (key.StartsWith(NamePrefix, StringComparison.Ordinal))
            return Find(key[NamePrefix.Length..])?.Name;
        return key.StartsWith(DescriptionPrefix, StringComparison.Ordinal) ? Find(key[DescriptionPrefix.Length..])?.Description : null;
    }

    static MapLayout? Find(string map) => Resources.Load<MapLayout>($"{MapLayout.Folder}/{map}");
}
