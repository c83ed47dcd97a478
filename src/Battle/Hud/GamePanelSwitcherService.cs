namespace Zeph.Hud;

/// <summary>Switches battle panels on state and control changes.</summary>
[NotBuilt]
public sealed class GamePanelSwitcherService;
