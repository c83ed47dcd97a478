namespace Zeph.Pass;

/// <summary>Battle pass panel.</summary>
[NotBuilt]
public sealed class MenuBattlePassService;
