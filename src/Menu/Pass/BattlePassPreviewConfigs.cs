namespace Zeph.Pass;

/// <summary>What each season shows of itself.</summary>
[NotBuilt, ContentKind]
public sealed class BattlePassPreviewConfigs : DataAsset;
