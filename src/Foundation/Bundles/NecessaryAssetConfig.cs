namespace Zeph.Bundles;

/// <summary>The bundles that each context cannot do without.</summary>
[NotBuilt, ContentKind]
public sealed class NecessaryAssetConfig : DataAsset;
