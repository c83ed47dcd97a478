using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Fetches the bundles of the menu and the first battles.</summary>
[NotBuilt]
public sealed class LoadAllNecessaryAssetsTask : NotBuiltTask
{
    public LoadAllNecessaryAssetsTask(bool showWindow) { }
}
