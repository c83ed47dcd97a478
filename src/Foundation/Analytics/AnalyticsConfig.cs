namespace Zeph.Analytics;

/// <summary>How much the analytics record, and how much of it is kept.</summary>
[ContentKind]
public sealed class AnalyticsConfig : DataAsset
{
    /// <summary>When the file reaches this size, its older half is deleted.</summary>
    public int MaxFileKilobytes { get; set; } = 2048;

    /// <summary>The share of all devices on which the product analytics are active, from 0 to 1.</summary>
    public float ProductSampleShare { get; set; } = 0.15f;
}
