namespace Zeph.Localization;

/// <summary>The texts of one feature in one language: a file like <c>content/Texts/en_US/Port.json</c>.</summary>
[ContentKind]
public sealed class TextTable : DataAsset
{
    public required IReadOnlyDictionary<string, string> Texts { get; init; }

    public static string FolderOf(string locale) => "Texts/" + locale;
}
