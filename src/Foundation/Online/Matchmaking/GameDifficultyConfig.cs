namespace Zeph.Online.Matchmaking;

/// <summary>The difficulty that suits a player who has played so many matches.</summary>
[ContentKind]
public sealed class GameDifficultyConfig : DataAsset
{
    public required Curve GameDifficultyCurve { get; init; }

    [UnusedByGame]
    public float GetGameDifficulty(int matchCount) => GameDifficultyCurve.Evaluate(matchCount);
}
