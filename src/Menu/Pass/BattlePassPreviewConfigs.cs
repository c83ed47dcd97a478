namespace Zeph.Pass;

/// <summary>The colours of a season: the first for its background, the second for its light.</summary>
public sealed record BattlePassPreviewConfig(Color FirstColor, Color SecondColor);

/// <summary>The colours of all seasons.</summary>
[ContentKind]
public sealed class BattlePassPreviewConfigs : DataAsset
{
    public required List<BattlePassPreviewConfig> Seasons { get; init; }

    public BattlePassPreviewConfig OfMonth(int month) => Seasons[month % Seasons.Count];
}
