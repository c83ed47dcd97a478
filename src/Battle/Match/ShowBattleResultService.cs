namespace Zeph.Match;

/// <summary>Result screen with the next-battle and menu buttons.</summary>
[NotBuilt]
public sealed class ShowBattleResultService;
