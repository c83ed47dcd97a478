namespace Zeph.Bundles;

/// <summary>Which bundle needs which.</summary>
[ContentKind]
public sealed class AssetBundleDependenciesProvider : DataAsset
{
    /// <summary>By a bundle's name, those that are fetched before it.</summary>
    public Dictionary<string, List<string>> AssetBundleWithDependencies { get; init; } = [];
}
