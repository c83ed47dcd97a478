namespace Quill.Analytics;

/// <summary>Which features depend on an A/B group.</summary>
[NotBuilt, ContentKind]
public sealed class TestedFeatureSettings : DataAsset;
