using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Fetches the bundles of the first-ship scene.</summary>
[NotBuilt]
public sealed class LoadSelectShipAssetsTask : NotBuiltTask
{
    public LoadSelectShipAssetsTask(bool showWindow) { }
}
