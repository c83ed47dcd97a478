using Quill.Services;
using Zeph.Bundles;

namespace Zeph.Contexts;

/// <summary>
/// Fetches missing maps in the background while the player is in port. No match is searched on a map that is still missing.
/// </summary>
public sealed class DownloadMapService : ILoadableService
{
    [Dependency] readonly BundlePrioritizerService _BundlePrioritizerService = null!;
    [Dependency] readonly AssetBundleService _AssetBundleService = null!;

    public void Load()
    {
        foreach (string map in GameStartService.GameMaps.Where(map => !_AssetBundleService.HasCurrentVersionCached(map)))
            _BundlePrioritizerService.AddBundleForCache(map, CachingPriority.Low);
    }
}
