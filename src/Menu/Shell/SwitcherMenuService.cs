namespace Zeph.Shell;

/// <summary>Tab switcher of the menu panels.</summary>
[NotBuilt]
public sealed class SwitcherMenuService;
