namespace Zeph.Lifecycle;

/// <summary>How long a respawn takes.</summary>
[NotBuilt, ContentKind]
public sealed class RespawnSettings : DataAsset;
