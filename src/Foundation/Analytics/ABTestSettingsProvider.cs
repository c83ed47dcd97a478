namespace Quill.Analytics;

/// <summary>The file that holds the settings of the A/B tests.</summary>
[ContentKind]
public sealed class ABTestSettingsProvider : DataAsset
{
    public ABTestSettings Settings { get; set; } = new();
}
