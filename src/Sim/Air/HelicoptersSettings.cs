namespace Zeph.Air;

/// <summary>How helicopters fly.</summary>
[NotBuilt, ContentKind]
public sealed class HelicoptersSettings : DataAsset;
