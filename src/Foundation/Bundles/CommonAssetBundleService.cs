namespace Zeph.Bundles;

/// <summary>Keeps the bundles that every scene uses.</summary>
[NotBuilt]
public sealed class CommonAssetBundleService;
