namespace Zeph.Pass;

/// <summary>The colours of a season: the first is its ground, the second its light.</summary>
public sealed record BattlePassPreviewConfig(Color FirstColor, Color SecondColor);

/// <summary>The colours of all seasons.</summary>
[ContentKind]
public sealed class BattlePassPreviewConfigs : DataAsset
{
    public required List<BattlePassPreviewConfig> Seasons { get; init; }

    public BattlePassPreviewConfig OfMonth(int month) => Seasons[month % Seasons.Count];
}
