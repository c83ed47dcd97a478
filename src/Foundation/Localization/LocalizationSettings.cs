using TamberLib;

namespace Quill.Localization;

/// <summary>The languages that the player is offered, in the order of the list that shows them.</summary>
public sealed class LocalizationSettings
{
    public IReadOnlyList<Language> AvailableLanguage { get; init; } = [Language.English];

    /// <summary>What speakers of a language call it. The list shows these names in every language.</summary>
    public IReadOnlyDictionary<Language, string> OwnNames { get; init; } = new Dictionary<Language, string>();
}

/// <summary>The file that holds the <see cref="LocalizationSettings"/>.</summary>
[ContentKind]
public sealed class LocalizationSettingsProvider : DataAsset
{
    public const string Path = "Config/LocalizationSettings";

    public LocalizationSettings Settings { get; init; } = new();
}
