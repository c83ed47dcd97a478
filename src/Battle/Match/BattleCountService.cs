namespace Zeph.Match;

/// <summary>Counts battle starts in the player's state when analytics may be sent.</summary>
[NotBuilt]
public sealed class BattleCountService;
