namespace Zeph.Bundles;

/// <summary>Downloads, caches and loads asset bundles.</summary>
[NotBuilt]
public class AssetBundleService
{
    public void LoadManifest() { }

    public bool HasCurrentVersionCached(string name) => false;

    public void UnloadBundles(UnloadType type) { }
}
