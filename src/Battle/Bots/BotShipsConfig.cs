namespace Zeph.Bots;

/// <summary>Fixed ships for the members of both teams, in order; the rows of players are skipped.</summary>
[ContentKind]
public sealed class BotShipsConfig : DataAsset
{
    public List<BotShipData> Team0 { get; init; } = [];
    public List<BotShipData> Team1 { get; init; } = [];
}

/// <param name="ShipName">The id of a ship's item.</param>
public sealed record BotShipData(string ShipName);
