namespace Zeph.Matchmaking;

/// <summary>The maps with their ranks and weathers.</summary>
[NotBuilt, ContentKind]
public sealed class BattleMapConfigsProvider : DataAsset;
