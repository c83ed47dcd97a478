namespace Zeph.Online.Matchmaking;

/// <summary>What bots may do at which difficulty.</summary>
[NotBuilt, ContentKind]
public sealed class BotDifficultyConfig : DataAsset;
