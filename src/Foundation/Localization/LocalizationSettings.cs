using TamberLib;

namespace Quill.Localization;

/// <summary>The languages that the player can choose, in the order in which they are listed.</summary>
public sealed class LocalizationSettings
{
    public IReadOnlyList<Language> AvailableLanguage { get; init; } = [Language.English];

    /// <summary>The names of the languages in the languages themselves, as the list always shows them.</summary>
    public IReadOnlyDictionary<Language, string> OwnNames { get; init; } = new Dictionary<Language, string>();
}

/// <summary>The file that holds the <see cref="LocalizationSettings"/>.</summary>
[ContentKind]
public sealed class LocalizationSettingsProvider : DataAsset
{
    public const string Path = "Config/LocalizationSettings";

    public LocalizationSettings Settings { get; init; } = new();
}
