namespace Zeph.Bundles;

/// <summary>Which bundle needs which.</summary>
[NotBuilt, ContentKind]
public sealed class AssetBundleDependenciesProvider : DataAsset;
