using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Clears the bundle resource cache and unloads assets no longer referenced.</summary>
[NotBuilt]
public sealed class CleanAssetBundlesTask : NotBuiltTask;
