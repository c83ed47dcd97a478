namespace Zeph.Localization;

/// <summary>The game's texts by key. It needs no service, since the loading screen speaks before any exists.</summary>
[ContentKind]
public sealed class TextTable : DataAsset
{
    public const string English = "Texts/en_US";

    public required IReadOnlyDictionary<string, string> Texts { get; init; }

    /// <summary>A key without a text comes back as it is.</summary>
    public static string Get(string key) => Resources.Load<TextTable>(English)?.Texts.GetValueOrDefault(key) ?? key;
}
