namespace Zeph.Bundles;

public sealed class AssetBundleServiceSettings
{
    /// <summary>The last folder of every bundle's address.</summary>
    public string BundlesVersion { get; init; } = "1";

    /// <summary>The attempts for the manifest, and for each bundle.</summary>
    public int RetryCount { get; init; } = 3;
}
