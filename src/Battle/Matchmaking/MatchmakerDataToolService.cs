namespace Zeph.Matchmaking;

/// <summary>Maps, landings and weathers for the data of a match.</summary>
[NotBuilt]
public sealed class MatchmakerDataToolService;
