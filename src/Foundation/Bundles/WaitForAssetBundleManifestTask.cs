using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Waits for the manifest of the bundles.</summary>
[NotBuilt]
public sealed class WaitForAssetBundleManifestTask : NotBuiltTask;
