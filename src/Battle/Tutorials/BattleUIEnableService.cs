namespace Zeph.Tutorials;

/// <summary>Switches battle UI parts on tutorial signals.</summary>
[NotBuilt]
public sealed class BattleUIEnableService;
