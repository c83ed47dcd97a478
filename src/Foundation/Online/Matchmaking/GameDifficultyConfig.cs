namespace Zeph.Online.Matchmaking;

/// <summary>How the difficulty of a match is worked out.</summary>
[NotBuilt, ContentKind]
public sealed class GameDifficultyConfig : DataAsset;
