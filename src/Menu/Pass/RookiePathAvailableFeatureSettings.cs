namespace Zeph.Pass;

/// <summary>Which stage of the rookie path opens which feature.</summary>
[NotBuilt, ContentKind]
public sealed class RookiePathAvailableFeatureSettings : DataAsset;
