namespace Zeph.Bundles;

/// <summary>Where asset bundles come from.</summary>
[NotBuilt]
public sealed class AssetBundleServiceSettings;
