namespace Zeph.Bots;

/// <summary>How readily bots use their abilities.</summary>
[NotBuilt, ContentKind]
public sealed class AbilityUseProbabilitiesConfig : DataAsset;
