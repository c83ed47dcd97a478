namespace Zeph.Bundles;

/// <summary>Makes bundle addresses from the current content server.</summary>
[NotBuilt]
public sealed class ZephBundlePathProvider : IBundlePathProvider;
