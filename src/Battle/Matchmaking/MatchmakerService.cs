namespace Zeph.Matchmaking;

/// <summary>Asks a matchmaker on the network.</summary>
[NotBuilt]
public sealed class MatchmakerService;
