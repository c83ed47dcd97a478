using TamberLib.Localization;

namespace Quill.Localization;

/// <summary>The languages that the player is offered, in the order of the list that shows them.</summary>
public sealed class LocalizationSettings
{
    public IReadOnlyList<Language> AvailableLanguage { get; init; } = [Language.English];
}

/// <summary>The file that holds the <see cref="LocalizationSettings"/>.</summary>
[ContentKind]
public sealed class LocalizationSettingsProvider : DataAsset
{
    public const string Path = "Config/LocalizationSettings";

    public LocalizationSettings Settings { get; init; } = new();
}
