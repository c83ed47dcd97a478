namespace Zeph.Bundles;

/// <summary>Decides which bundle is downloaded next.</summary>
[NotBuilt]
public sealed class BundlePrioritizerService
{
    public void AddBundleForCache(string name, CachingPriority priority) { }
}
