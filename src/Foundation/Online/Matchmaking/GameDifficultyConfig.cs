namespace Zeph.Online.Matchmaking;

/// <summary>The suitable difficulty for a player, by the number of matches played.</summary>
[ContentKind]
public sealed class GameDifficultyConfig : DataAsset
{
    public required Curve GameDifficultyCurve { get; init; }

    [UnusedByGame]
    public float GetGameDifficulty(int matchCount) => GameDifficultyCurve.Evaluate(matchCount);
}
