namespace Zeph.Bundles;

/// <summary>The size of every asset bundle.</summary>
[NotBuilt, ContentKind]
public sealed class BundleSizesInfoContainer : DataAsset;
