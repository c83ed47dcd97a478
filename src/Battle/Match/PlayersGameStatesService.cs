namespace Zeph.Match;

/// <summary>State of every player in the battle.</summary>
[NotBuilt]
public sealed class PlayersGameStatesService;
