namespace Quill.Localization;

/// <summary>The languages that the player may choose.</summary>
[NotBuilt]
public sealed class LocalizationSettings;

/// <summary>The file that holds the <see cref="LocalizationSettings"/>.</summary>
[NotBuilt, ContentKind]
public sealed class LocalizationSettingsProvider : DataAsset
{
    public LocalizationSettings Settings { get; set; } = new();
}
