namespace Zeph.Match;

/// <summary>Reacts to the game's end state.</summary>
[NotBuilt]
public sealed class EndGameService;
