namespace Zeph.Bundles;

/// <summary>The bundle service with the game's windows and content servers.</summary>
[NotBuilt]
public sealed class ZephAssetBundleService : AssetBundleService;
