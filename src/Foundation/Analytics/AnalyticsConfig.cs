namespace Zeph.Analytics;

/// <summary>The keys and switches of the analytics services.</summary>
[NotBuilt, ContentKind]
public sealed class AnalyticsConfig : DataAsset;
