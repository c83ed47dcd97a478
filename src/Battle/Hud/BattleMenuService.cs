namespace Zeph.Hud;

/// <summary>Battle menu window.</summary>
[NotBuilt]
public sealed class BattleMenuService;
