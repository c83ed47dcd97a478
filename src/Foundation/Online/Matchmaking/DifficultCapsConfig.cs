namespace Zeph.Online.Matchmaking;

/// <summary>
/// When bots are easier on the player. Each difficulty is a pair from 0 to 1: for the first battle and for the later ones.
/// </summary>
[ContentKind]
public sealed class DifficultCapsConfig : DataAsset
{
    public required int StartExpirienceBattlesCount { get; init; }
    public required Vector2 StartExperienceDifficulty { get; init; }

    public required int BuyShipCapCountBattles { get; init; }
    public required Vector2 BuyShipCapDifficulty { get; init; }

    public required float ShortPauseHours { get; init; }
    public required int ShortPauseCountBattles { get; init; }
    public required Vector2 ShortPauseDifficulty { get; init; }

    /// <summary>In hours.</summary>
    public required float LongPauseTime { get; init; }
    public required int LongPauseCountBattles { get; init; }
    public required Vector2 LongPauseDifficulty { get; init; }
}
