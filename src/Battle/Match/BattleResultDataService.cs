namespace Zeph.Match;

/// <summary>Battle result data.</summary>
[NotBuilt]
public sealed class BattleResultDataService;
