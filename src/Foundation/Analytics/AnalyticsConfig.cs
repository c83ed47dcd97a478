namespace Zeph.Analytics;

/// <summary>How much is counted, and how much of it is kept.</summary>
[ContentKind]
public sealed class AnalyticsConfig : DataAsset
{
    /// <summary>The file never grows beyond this; its older half goes instead.</summary>
    public int MaxFileKilobytes { get; set; } = 2048;

    /// <summary>The share of all devices on which the product analytics count, from 0 to 1.</summary>
    public float ProductSampleShare { get; set; } = 0.15f;
}
