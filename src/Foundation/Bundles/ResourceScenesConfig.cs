namespace Zeph.Bundles;

/// <summary>The scenes that hold entity templates.</summary>
[NotBuilt, ContentKind]
public sealed class ResourceScenesConfig : DataAsset;
