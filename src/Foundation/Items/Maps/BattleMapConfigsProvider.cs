namespace Zeph.Items.Maps;

/// <summary>What each map offers for a match. Its ranks are in the table <c>Config/GameConfigs/BattleMap</c>.</summary>
[ContentKind]
public sealed class BattleMapConfigsProvider : DataAsset
{
    public required IReadOnlyList<BattleMapConfig> BattleMapConfig { get; init; }
}

/// <summary>The weathers in which a map is played, and whether troops can land on it.</summary>
public sealed record BattleMapConfig(string BattleMapName, IReadOnlyList<string> AvailableEnvironments, bool LandingAvailable);
