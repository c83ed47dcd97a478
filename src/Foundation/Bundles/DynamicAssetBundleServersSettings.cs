namespace Zeph.Bundles;

/// <summary>When a slow content server is given up for another.</summary>
[NotBuilt, ContentKind]
public sealed class DynamicAssetBundleServersSettings : DataAsset;
