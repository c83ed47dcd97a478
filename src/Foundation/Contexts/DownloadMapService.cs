using Quill.Services;
using VantorDI;
using Zeph.Bundles;

namespace Zeph.Contexts;

/// <summary>Fetches the missing maps in the background of the port. Until one is there, no battle is sought on it.</summary>
public sealed class DownloadMapService : ILoadableService
{
    [Dependency] readonly BundlePrioritizerService _Queue = null!;
    [Dependency] readonly AssetBundleService _AssetBundleService = null!;

    public void Load()
    {
        foreach (string map in GameStartService.GameMaps.Where(map => !_AssetBundleService.HasCurrentVersionCached(map)))
            _Queue.AddBundleForCache(map, CachingPriority.Low);
    }
}
