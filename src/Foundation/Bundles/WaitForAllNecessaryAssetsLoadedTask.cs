using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Waits until every necessary bundle is there.</summary>
[NotBuilt]
public sealed class WaitForAllNecessaryAssetsLoadedTask : NotBuiltTask;
