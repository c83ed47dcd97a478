namespace Zeph.Bundles;

/// <summary>Loads single assets out of bundles.</summary>
[NotBuilt]
public sealed class AssetBundleResourcesService;
