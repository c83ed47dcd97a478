namespace Zeph.Bundles;

[ContentKind]
public sealed class AssetBundleDependenciesProvider : DataAsset
{
    /// <summary>For each bundle, the bundles that must be fetched before it.</summary>
    public Dictionary<string, List<string>> AssetBundleWithDependencies { get; init; } = [];
}
