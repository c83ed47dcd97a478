namespace Zeph.Matchmaking;

/// <summary>Match difficulty; whether bots may use abilities and launch units.</summary>
[NotBuilt]
public sealed class GameDifficultyService;
