namespace Zeph.Match;

/// <summary>Ranks of the players' ships and equipment.</summary>
[NotBuilt]
public sealed class BattleRankService
{
    public float GetPlayerShipRank(string playerId) => 0;
}
