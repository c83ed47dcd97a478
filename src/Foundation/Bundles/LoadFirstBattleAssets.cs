using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Fetches the bundles of the first battle.</summary>
[NotBuilt]
public sealed class LoadFirstBattleAssets : NotBuiltTask
{
    public LoadFirstBattleAssets(bool showWindow) { }
}
