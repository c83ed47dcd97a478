namespace Zeph.Net.Pawns;

/// <summary>Registry of the battle's game entity ids.</summary>
[NotBuilt]
public sealed class GameIdCheckerService;
