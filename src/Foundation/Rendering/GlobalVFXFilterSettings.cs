namespace Zeph.Rendering;

/// <summary>Which effects are left out at which distance and graphics level.</summary>
[NotBuilt, ContentKind]
public sealed class GlobalVFXFilterSettings : DataAsset;
